#pragma once
// The pop-up for giving gold to a friend. It closes when the server has accepted the gift.
#include "data/model/hero/player_info.h"
#include "ui/kit/windows/pop_up.h"

class FriendGiveGoldPanel : public PopUp {
 public:
  explicit FriendGiveGoldPanel(Ref<BasePlayerInfo> receiver);

 private:
  void askForAmount();
  void setAmount(int gold);
  void askToGive();
  Ref<BasePlayerInfo> receiver_;
  int goldNum_ = 0;
};
