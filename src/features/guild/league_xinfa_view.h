#pragma once
// The guild skill. The player pays contribution points to raise its eight attributes in turn.
#include "ui/kit/effects/effect.h"
#include "ui/kit/view.h"

struct XinfaTemplateInfo;

class LeagueXinfaView : public View {
 public:
  LeagueXinfaView();

 private:
  void updateView();
  void showNext(int number);  // of the attribute, counted from 1
  void showTopLevel();
  void showCost();
  void upgrade();

  const XinfaTemplateInfo* upgradeRow_;  // gains and price of an upgrade; nullptr leaves the page empty
  WeakRef<Effect> highlight_;
};
