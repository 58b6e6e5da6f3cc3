// Lists the attributes that VIP levels 4, 6 ... 14 add, and marks those that a player with `vipLevel` has.
#pragma once
#include "ui/kit/windows/pop_up.h"

class VipTipsView : public PopUp {
 public:
  explicit VipTipsView(int vipLevel);
  void hideFormClickContainer() override { dispose(); }

 private:
  void addTier(int tier);
  void setInfo(int tier);  // tiers are numbered from 1

  int vipLevel_;
  std::vector<View*> tiers_;
};
