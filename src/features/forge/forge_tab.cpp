#include "features/forge/forge_tab.h"

#include <utility>

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/shared/price_view.h"

namespace {
constexpr int SUCCESS_EFFECT = 35;
}

void ForgeTab::removeEvent() {
  for (auto& remove : std::exchange(removals_, {})) remove();
}

void ForgeTab::celebrate() { playEffectOn(at<Widget>("successPos"), SUCCESS_EFFECT); }

void ForgeTab::showGain(int64_t gain, std::string_view bar) {
  Rect place = at<Widget>(bar).windowRect();
  PlusNumberEffect::show(gain, {place.x, place.y});
}

void ForgeTab::showCopperPrice(std::string_view place, int64_t copper) {
  showPrice(*this, place, {PayType::COPPER, copper}, {.inFull = true});
}

void showPurse(View& view) {
  showBalance(view, "goldLabel", PayType::GOLD, {.inFull = true});
  showBalance(view, "bindGoldLabel", PayType::BINGDGOLD, {.inFull = true});
  showBalance(view, "copperLabel", PayType::COPPER);
}

Ref<GoodsInfo> stillWorn(const GoodsInfo& piece) {
  auto worn = models::goodsInfoList->getGoodsByPlace(piece.position);
  return worn && worn->goodsId == piece.goodsId ? worn : nullptr;
}

bool refuse(std::string_view key) {
  notice().tip(texts(key));
  return false;
}

bool hasCopper(int64_t price) { return price <= 0 || purse::check({PayType::COPPER, price}); }
