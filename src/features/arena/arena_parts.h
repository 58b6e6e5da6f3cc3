#pragma once
// Helpers shared by the screens of all arenas and contests.

#include "data/model/hero/player_info.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

constexpr float FIGURE_FEET_Y = 40;  // points from the middle of a hero's figure down to the feet

int percentRoundedUp(int64_t value, int64_t maximum);  // 0 if `maximum` is 0
void closeWindow();

Ref<FigurePlayerInfo> cloneFigurePlayerInfo(const FigurePlayerInfo& player);  // a copy without the mount, with a negated id
void showVerdict(View& view, bool won);                                       // shows victory or defeat in "signImg" and "signLabel"
void showAttemptsLeft(View& view, int tries);                                 // shows the attempts left in "fightIcon1" to "fightIcon5"

// An effect that can be switched on and off.
class Glow {
 public:
  Glow(Node& target, int effectId, float scale = 1) : target_(target), id_(effectId), scale_(scale) {}
  void show(bool on);

 private:
  Node& target_;
  int id_;
  float scale_;
  WeakRef<Effect> effect_;
};
