/*
 * Looks items up in the goods table, to fill a cell with a name beside it or to open a tooltip
 * without a cell. For an id that is not in the table, the name is emptied and the tooltip request
 * is written to the log.
 */
#include "ui/kit/cells/goods_label.h"

#include "core/global_manager.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/log.h"
#include "engine/scene/label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/view.h"
#include "ui/tips/tips_manager.h"

void showNamedReward(View& view, std::string_view cell, std::string_view label, const Reward& reward) {
  showReward(view, cell, reward);
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(reward.templateId)) showGoodsName(view.at<Label>(label), *goods);
  else view.set(label, "");
}

void showGoodsTip(int64_t templateId) {
  if (auto* goods = allTemplates::goodsTemplateList->getTemplate(templateId)) globalManager.tipsManager->showGoodsTemplate(*goods);
  else logLine("#物品提示,模板数据不存在:" + std::to_string(templateId));
}
