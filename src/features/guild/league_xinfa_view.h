#pragma once
// The guild skill: a ring of eight attributes that are raised in turn, for contribution.
#include "ui/kit/effects/effect.h"
#include "ui/kit/view.h"

struct XinfaTemplateInfo;

class LeagueXinfaView : public View {
 public:
  LeagueXinfaView();

 private:
  void updateView();
  void showNext(int attribute);  // from 0
  void showTopLevel();
  void showCost();
  void upgrade();

  const XinfaTemplateInfo* step_;  // nullptr leaves the page empty
  WeakRef<Effect> highlight_;
};
