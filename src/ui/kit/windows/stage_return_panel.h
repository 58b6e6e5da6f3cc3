#pragma once
// A companion has reached a stage that a new server rewards, or the player looks at what the next such stage will bring.
//
//   if (NoAlertUtils::getIsShow(StageReturnPanel::noAlertKey(kind))) panel_.open(kind, stage, StageReturnPanel::CanGet);
#include "ui/kit/windows/pop_up.h"

class StageReturnPanel : public PopUp {
 public:
  enum Use { Preview, CanGet };
  StageReturnPanel(int kind, int stage, Use use);  // kind: 1 pet, 2 mount, 3 wing, 4 god weapon, 5 sprite, 6 array, 7 dragon soul
  static std::string_view noAlertKey(int kind);

 private:
  void showStage(const std::string& readOut, int stage);  // its order in words, its step as a picture
  void close();
  int kind_;
};
