#pragma once
// What the steps of the click guide do. The guide presses no button: it opens windows, or asks the open screen to act.
#include "engine/base/geometry.h"

struct NewlyGuildTemplateInfo;

namespace GuideAction {
constexpr int PAUSE = 999;  // waits for as many milliseconds as its argument says

void perform(const NewlyGuildTemplateInfo& step);
Rect targetOf(const NewlyGuildTemplateInfo& step, Size window);  // from the top left
}  // namespace GuideAction
