#pragma once
// Helpers shared by the screens of the guild's warehouse.
#include "data/model/people/league_info.h"
#include "data/static/goods/goods_template.h"
#include "engine/scene/label.h"
#include "ui/kit/cells/reward_cells.h"

inline std::vector<int64_t> wareHouseItemIds() {
  std::vector<int64_t> ids;
  for (auto& item : models::leagueInfo->wareHouseList.items()) ids.push_back(item.itemId);
  return ids;
}

// Fills the children "goodsCell" and "goodsNameLabel" of the view.
inline void showWareHouseGoods(View& view, int itemId) {
  showReward(view, "goodsCell", {itemId});
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(itemId)) showGoodsName(view.at<Label>("goodsNameLabel"), *goods);
}
