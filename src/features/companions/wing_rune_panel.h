#pragma once
// Shows and upgrades the runes of the wing: a main rune and seven others, whose levels are limited by that of the main rune.
#include "features/companions/talent_board.h"

class WingRunePanel : public TalentBoard {
 public:
  WingRunePanel();

 private:
  void infoUpdate();
  int slotToUpgrade() const override;
  NextLevel nextLevel(int slotNumber) const override;
  void upgrade() override;
  void showSetBonusTip() override;
};
