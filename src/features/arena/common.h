#pragma once
// Helpers shared by the screens of all arenas and contests.

#include "data/model/hero/player_info.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

constexpr float FEET = 40;  // points from the middle of a hero's figure down to the feet

int percentUp(int64_t part, int64_t whole);  // rounded up; 0 if `whole` is 0
void closeTabbedWindow();

Ref<FigurePlayerInfo> cloneFigurePlayerInfo(const FigurePlayerInfo& player);  // a copy without the mount, with a negated id
void showSign(View& view, bool won);                                          // shows victory or defeat in "signImg" and "signLabel"
void showTries(View& view, int tries);                                        // shows the attempts left in "fightIcon1" to "fightIcon5"

// An effect that can be switched on and off.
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
