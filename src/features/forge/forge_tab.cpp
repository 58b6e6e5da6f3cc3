/*
 * Gives the forge's tabs their shared behaviour: dropping listeners when a tab is hidden, showing
 * results and prices, and checking requests before they are sent. Listeners gathered by
 * listenWhileShown() stay until removeEvent() runs, so the two must alternate.
 */
#include "features/forge/forge_tab.h"

#include <utility>

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/static/world/effect_template.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/prices/price_view.h"

void ForgeTab::removeEvent() {
  // The list is emptied before the removals run, so a second call does nothing and the next
  // showing starts afresh.
  auto removals = std::exchange(removals_, {});
  for (auto& remove : removals) remove();
}

void ForgeTab::showSuccessEffect() { playEffectOn(at<Widget>("successPos"), EffectTemplateList::success); }

void ForgeTab::showGain(int64_t gain, std::string_view bar) {
  Rect barBounds = at<Widget>(bar).windowRect();
  PlusNumberEffect::show(gain, {barBounds.x, barBounds.y});
}

void ForgeTab::showCopperPrice(std::string_view widgetName, int64_t copper) { showPrice(*this, widgetName, {PayType::COPPER, copper}); }

void showPurse(View& view) {
  showBalance(view, "goldLabel", PayType::GOLD);
  showBalance(view, "bindGoldLabel", PayType::BINGDGOLD);
  showBalance(view, "copperLabel", PayType::COPPER, {.shorten = Shorten::fromTenThousand});
}

Ref<GoodsInfo> findWorn(const GoodsInfo& piece) {
  auto worn = models::goodsInfoList->getGoodsByPlace(piece.position);
  // Another piece may have taken the same position since, so the id must match too.
  bool isSamePiece = worn && worn->goodsId == piece.goodsId;
  return isSamePiece ? worn : nullptr;
}

bool refuse(std::string_view key) {
  notice().showTip(texts(key));
  return false;
}

// A price of 0 or less passes without asking the purse.
bool checkCopper(int64_t price) { return price <= 0 || purse::check({PayType::COPPER, price}); }
