#pragma once
// Greets a new hero with the first gifts. However the window is closed, the gifts are claimed and the hero walks to the first NPC.
#include "ui/kit/windows/pop_up.h"

class GoodsInfo;

class GuideWelcomeView : public PopUp {
 public:
  GuideWelcomeView();
  void hideFormClickContainer() override { claimAndStart(); }
  bool canOpenByItself() const override { return true; }

 private:
  void showGift(int cellNumber, const Ref<GoodsInfo>& goods, const std::string& caption);
  void claimAndStart();
};
