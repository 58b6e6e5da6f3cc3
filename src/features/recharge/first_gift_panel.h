// The pop-up with the gift for the player's first purchase of gold.
#pragma once
#include "ui/kit/windows/pop_up.h"

struct FirstTemplateInfo;

class FirstGiftPanel : public PopUp {
 public:
  FirstGiftPanel();

 private:
  void firstRewardUpdateHandler();
  void update();
  void showGift(const FirstTemplateInfo& gift);
  void showMainReward(int64_t kind, int64_t stage);
  void claimOrRecharge();

  bool isGiftShown_ = false;
};
