#pragma once
// The page on which the talents of the pet or of the mount are upgraded.
#include "features/companions/talent_board.h"
#include "protocol/companion_kind.h"
#include "ui/tips/stage_tip.h"

class TalentPanel : public TalentBoard {
 public:
  explicit TalentPanel(CompanionKind::Kind kind);

 private:
  static const Words& boardWords(CompanionKind::Kind kind);
  void infoUpdate();
  int levelAt(int slotNumber) const { return companion_.talentList[slotNumber - 1]; }
  int slotToUpgrade() const override;
  NextLevel nextLevel(int slotNumber) const override;
  void upgrade() override;
  void showSetBonusTip() override;
  bool isPet() const { return companion_.kind == CompanionKind::pet; }

  TalentRules rules_;
};

// The tooltip for the set bonus of the seven talents. Shows the reached stage and the next; if no stage is reached, only the first.
class TalentTip : public StageTip {
 public:
  explicit TalentTip(const Companion& companion);
};
