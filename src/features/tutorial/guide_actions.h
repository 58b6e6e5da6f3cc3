#pragma once
// The actions of the click guide's steps. The guide does not press buttons: it opens windows, or tells the open screen what to do.
#include "engine/base/geometry.h"

struct NewlyGuildTemplateInfo;

namespace GuideAction {
constexpr int PAUSE = 999;  // waits; the step's argument is the time in milliseconds

void perform(const NewlyGuildTemplateInfo& step);
Rect targetOf(const NewlyGuildTemplateInfo& step, Size window);  // measured from the window's top left
}  // namespace GuideAction
