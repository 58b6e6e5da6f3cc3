#pragma once
// The runes of the wing: seven around a main rune, whose level limits theirs.
#include "features/companions/talent_board.h"

class WingRunePanel : public TalentBoard {
 public:
  WingRunePanel();

 private:
  void infoUpdate();
  int worthRaising() const override;
  Step nextStep(int place) const override;
  void upgrade() override;
  void showSuit() override;
};
