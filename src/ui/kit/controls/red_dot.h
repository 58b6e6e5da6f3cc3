#pragma once
// Shows a red dot on a button, tab or icon while one of the counts in `dots` is above 0. It is updated as long as the button exists.
//
//   addRedDot(at<Button>("signBtn"), {PopType::sign});
//   addRedDot(tabs.button(2), {PopType::level, {PopType::arena, Dot::prestigeArena}});
#include "data/model/red_dots.h"

class Widget;

void addRedDot(Widget& button, Dots dots);
void showRedDot(Widget& button, bool shown);  // for a state that only the screen knows, such as a reward that can be claimed
