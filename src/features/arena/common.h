#pragma once
// Small things that the screens of all kinds of fights need.

#include "data/model/hero/player_info.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

constexpr float FEET = 40;  // of a hero, below the middle of the figure

int percentUp(int64_t part, int64_t whole);  // 0 of a whole that is 0
void closeTabbedWindow();

Ref<FigurePlayerInfo> cloneFigurePlayerInfo(const FigurePlayerInfo& player);  // on foot, with its id negated
void showSign(View& view, bool won);                                          // in its "signImg" and "signLabel"
void showTries(View& view, int tries);                                        // in its "fightIcon1" to "fightIcon5"

// An effect that is either on or off.
class Glow {
 public:
  Glow(Node& place, int effectId, float scale = 1) : place_(place), id_(effectId), scale_(scale) {}
  void show(bool on);

 private:
  Node& place_;
  int id_;
  float scale_;
  WeakRef<Effect> effect_;
};
