#pragma once
// What the tutorial's click guide does when the player has tapped the target of a step. The tap does not reach the target: the guide opens
// a window instead, or tells the open screen what to do.
#include "engine/base/geometry.h"

struct NewlyGuildTemplateInfo;

namespace GuideAction {
constexpr int PAUSE = 999;  // this action only waits; the step's argument is the time in milliseconds

void perform(const NewlyGuildTemplateInfo& step);
Rect tapArea(const NewlyGuildTemplateInfo& step, Size window);  // measured from the top left of the game window
}  // namespace GuideAction
