#pragma once
// Shows items of the goods table in a layout. Unknown ids show nothing.
#include "data/model/goods/rewards.h"

class View;

void showNamedReward(View& view, std::string_view cell, std::string_view label, const Reward& reward);  // the item's cell and its name
void showGoodsTip(int64_t templateId);  // shows the tooltip of an item without a cell, such as the contents of a chest
