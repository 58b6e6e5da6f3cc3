#pragma once
// New servers reward the player when a companion reaches certain stages. Offers such a reward (CanGet) or shows the next one (Preview).
//
//   if (NoAlertUtils::getIsShow(StageReturnPanel::noAlertKey(kind))) panel_.open(kind, stage, StageReturnPanel::CanGet);
#include "ui/kit/windows/pop_up.h"

class StageReturnPanel : public PopUp {
 public:
  enum Use { Preview, CanGet };
  StageReturnPanel(int kind, int stage, Use use);  // kind: 1 pet, 2 mount, 3 wing, 4 god weapon, 5 sprite, 6 magic circle, 7 dragon soul
  static std::string_view noAlertKey(int kind);

 private:
  void addButtons(Use use, int awardId);
  void showStage(const std::string& label, int stage);  // shows the grade as text, and the step within the grade as a picture
  void close();
  int kind_;
};
