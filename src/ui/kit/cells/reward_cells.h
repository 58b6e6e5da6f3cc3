#pragma once
// Shows items in a widget of a layout, and removes what the widget held before.
//
//   showRewards(*this, "rewardArea", row.itemList);       // a row of cells; in the layout: { "name": "rewardArea", "size": [340, 80] }
//   showReward(*this, "rewardCell", {templateId, 5});     // one cell
//   showCost(*this, "costCell", stoneId, 3);              // "2/3", red if the player has too few; updated when the bag changes
//   showGoodsName(at<Label>("nameLabel"), *goods);        // in the colour of its quality
#include "data/model/goods/rewards.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/view.h"

struct GoodsTemplateInfo;

// Cells are scaled down to fit into the widget. Unknown items are left out.
std::vector<GoodsInfoGrid*> showRewards(View& view, std::string_view widgetName, const Rewards& rewards, Align align = Align::Left);
GoodsInfoGrid& showReward(View& view, std::string_view widgetName, const Reward& reward);
BaseGrid& showCost(View& view, std::string_view widgetName, int templateId, int need);

void showGoodsName(Label& label, const GoodsTemplateInfo& goods, Colour readableAs = palette::ink);
