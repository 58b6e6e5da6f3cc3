/*
 * Shows an offer on a card in one of three layouts and opens the number panel to buy it. setData
 * binds the card to an offer and may be called again with another one. The fixed parts are filled
 * there, while the remaining count has its own handler, which also runs on each count event of the
 * current offer.
 */
#include "features/promotions/discount_card.h"

#include "core/events/goods.h"
#include "core/events/shop.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/goods/rewards.h"
#include "engine/base/text.h"
#include "engine/scene/sprite.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/prices/discount_badge.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/number_panel.h"
#include "ui/rules/shop_item_views.h"

// The value of the kind is part of the layout's name: large loads openView4Item1, special
// openView4Item3. The enum values must therefore match the layouts.
DiscountCard::DiscountCard(Kind kind) : View(formatText("openView4Item%s", static_cast<int>(kind))), kind_(kind) {
  if (kind == large) set("limitCaption", texts("OpenView4Item.text1"));
  setCaptions(*this, {{"oldCaption", kind == special ? "OpenView10Item.text1" : "OpenView4Item.text2"},
                      {"priceCaption", kind == special ? "OpenView10Item.text2" : "OpenView4Item.text3"},
                      {"buyBtn", Word::buy}});
  onTap("buyBtn", [this] { askCount(); });
  enabled(false);
}

void DiscountCard::setData(Ref<DiscountGoodsInfo> info) {
  constexpr int MIN_BADGE_TENTHS = 6, MAX_BADGE_TENTHS = 8;  // new price, in tenths of the old one
  // A card that gets a new offer must stop listening to the old one, or count changes of that
  // offer would keep calling this card.
  if (info_) info_->removeEventListener(GlobalEventType::shop_discountCount, &DiscountCard::countUpdateHandler, this);
  info_ = std::move(info);
  info_->addEventListener(GlobalEventType::shop_discountCount, &DiscountCard::countUpdateHandler, this);
  auto& offer = info_->row.offer;
  showNamedReward(*this, "cell", "nameLabel", {offer.goodsTemplateId});
  set("oldLabel", priceText(offer.oldPrice));
  set("priceLabel", priceText(offer.price));
  for (auto icon : {"oldImg", "priceImg"}) showFrame(icon, purse::getMoneyFrameName(offer.payType));
  // A priceOff of 7 gets a badge on each kind of card, while 5 or 9 gets one only on a special
  // card. The others pass 0.
  bool hasBadge = kind_ == special || (offer.priceOff >= MIN_BADGE_TENTHS && offer.priceOff <= MAX_BADGE_TENTHS);
  showDiscount(*this, "badge", hasBadge ? offer.priceOff : 0);
  countUpdateHandler();
  enabled(true);
}

std::string DiscountCard::priceText(int price) const {
  return kind_ == special ? amountText(price, 0, Shorten::aboveTenThousand) : std::to_string(price);
}

void DiscountCard::countUpdateHandler() {
  // A small card shows no limit, but its button too is disabled when canBuy reaches 0.
  if (kind_ == large) set("limitLabel", info_->canBuy, texts(Word::pieces));
  else if (kind_ == special) set("limitLabel", texts("OpenView10Item.text6", info_->canBuy));
  showUsable("buyBtn", info_->canBuy > 0);
}

void DiscountCard::askCount() {
  const char* tooManyKey = kind_ == special ? "OpenView10Item.text5" : "OpenView4Item.text6";
  // The number panel is capped at the remaining count, except for small cards, which use the
  // panel's general maximum. The id is copied, so the purchase keeps to this offer even if the
  // card gets another one while the panel is open.
  NumberPanel::showShopGoodsTemplate(info_->row.offer, {.max = kind_ == small ? NumberPanel::MAX_COUNT : info_->canBuy, .initial = 1},
                                     [id = info_->row.id, tooManyKey](int count) { return buyDiscounted(id, count, tooManyKey); });
}
