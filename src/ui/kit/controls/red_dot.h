#pragma once
// A red dot on a button, a tab or an icon while one of the counts is above 0. It follows them for as long as the button lives.
//
//   addRedDot(at<Button>("signBtn"), {PopType::sign});
//   addRedDot(tabs.button(2), {PopType::level, {PopType::arena, 1}});
#include "data/model/red_dots.h"

class Widget;

void addRedDot(Widget& button, Dots dots);
void showRedDot(Widget& button, bool shown);  // for what the screen knows by itself: a row that can be claimed
