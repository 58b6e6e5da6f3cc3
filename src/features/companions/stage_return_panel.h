#pragma once
// New servers reward the player when a companion reaches certain stages. Offers such a reward (CanGet) or shows the next one (Preview).
//
//   if (NoAlertUtils::getIsShow(StageReturnPanel::noAlertKey(kind))) panel_.open(kind, stage, StageReturnPanel::CanGet);
#include "protocol/companion_kind.h"
#include "ui/kit/windows/pop_up.h"

class StageReturnPanel : public PopUp {
 public:
  enum Use { Preview, CanGet };
  StageReturnPanel(CompanionKind::Kind kind, int stage, Use use);
  static std::string_view noAlertKey(CompanionKind::Kind kind);

 private:
  void addButtons(Use use, int awardId);
  void showStage(const std::string& label, int stage);  // shows the grade as text, and the step within the grade as a picture
  void close();
  CompanionKind::Kind kind_;
};
