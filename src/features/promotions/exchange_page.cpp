/*
 * Lists the exchange recipes that are open at the current server time and sends the player's
 * exchanges. Every change of the player's goods or of the exchange records runs updateView, which
 * reads the recipes again, sorts them and has the rows refilled. Row indexes refer to recipes_, so
 * it has to be complete before showRows is called.
 */
#include "features/promotions/exchange_page.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/server_clock.h"
#include "features/promotions/goods_exchange_list.h"
#include "features/promotions/open_rules.h"
#include "protocol/item_uses.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/rewards/claim.h"

OpenView7::OpenView7(RecipeSource source) : BaseOpenView("openView7Item"), source_(source) {
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &OpenView7::updateView, this);
  models::goodsExchangeList->addEventListener(GlobalEventType::playerInfo_goodsExchange, &OpenView7::updateView, this);
  updateView();
}

void OpenView7::updateView() {
  auto& table = *allTemplates::exchangeTemplateList;
  ServerTime now = serverTime();
  recipes_ = source_ == ofOperators ? table.getOperateActiveLise(1, now) : table.getCanExchangeTemp(1, now);
  // The partition is stable: if recipe 1 of 1, 2, 3 is used up, the order becomes 2, 3, 1.
  std::ranges::stable_partition(recipes_, [](auto* recipe) { return !models::goodsExchangeList->hasItemData(recipe->id); });
  showRows(recipes_.size());
}

bool OpenView7::getIsAccept(size_t index) const { return models::goodsExchangeList->hasItemData(recipes_[index]->id); }

void OpenView7::fillRow(View& row, size_t index) {
  auto& recipe = *recipes_[index];
  fillCells(row, "cell", 2, recipe.materialIds);
  Rewards products = recipe.productIds;
  if (!products.empty()) showNamedReward(row, "cell3", "nameLabel", products.front());
  row.set("claimBtn", texts(Word::exchange));
  // The materials are checked again at the tap, because they may have changed since the row was
  // filled. If they no longer suffice, nothing is sent, and the refill brings the button up to
  // date.
  row.onTap("claimBtn", [this, &recipe] {
    if (canAfford(recipe)) return CommonMessageAdder::goodsExchange(recipe.id, 1);
    notice().showTip(texts("OpenView7Item.text2"));
    refillSoon();
  });
  showClaim(row, "claimBtn", "takenMark", claimState(canAfford(recipe), getIsAccept(index)));
}
