#pragma once
// An item of a table in a layout. One that the tables do not know shows nothing.
#include "data/model/goods/rewards.h"

class View;

void showNamedReward(View& view, std::string_view cell, std::string_view label, const Reward& reward);  // its cell, and its name
void showTipOf(int64_t goodsId);                                                                        // behind a chest or a gift
