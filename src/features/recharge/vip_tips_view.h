// The attributes that VIP levels 4, 6 ... 14 add. Those that a player with `vipLevel` has are marked.
#pragma once
#include "ui/kit/windows/pop_up.h"

class VipTipsView : public PopUp {
 public:
  explicit VipTipsView(int vipLevel);
  void hideFormClickContainer() override { dispose(); }

 private:
  void addTier(int tier);
  void setInfo(int tier);  // from 1

  int vipLevel_;
  std::vector<View*> tiers_;
};
