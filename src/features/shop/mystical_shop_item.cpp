/*
 * Draws one mall offer and prepares its sale. The constructor gathers the count, price, VIP limit
 * and `buy` callback into a Sale, which a tap hands to the tooltip; nothing is bought here.
 */
#include "features/shop/mystical_shop_item.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/prices/price_view.h"
#include "ui/tips/sale.h"
#include "ui/tips/tips_manager.h"

MysticalShopItem::MysticalShopItem(const MallTemplateInfo& offer, bool isBought, std::function<void()> buy) : View("mysticalShopItem") {
  auto& goods = *offer.getGoodsTemplate();
  auto& first = offer.itemList[0];
  Sale sale{.count = first.count,
            .price = {offer.payType, offer.price},
            .vipLow = offer.vipLow,
            .stage = first.stage,
            .level = first.strengthLevel,
            .buy = std::move(buy)};
  showGoodsName(at<Label>("nameLabel"), goods);
  // The cells ignore touches so that a tap on a reward still counts as a tap on the background,
  // which opens the tooltip.
  for (auto* cell : showRewards(*this, "cell", Rewards::ofCareer(offer.itemList, selfInfo().career), Align::Centre)) cell->touchable(false);
  showDiscount(offer.flag);

  // Below the offer's VIP level, the level needed stands in place of the price, but the tooltip
  // can still be opened.
  if (selfInfo().vipLevel < offer.vipLow) set("countLabel", texts("MysticalShopItem.text1", offer.vipLow));
  else showPrice(*this, "priceArea", sale.price, {.align = Align::Centre, .shorten = Shorten::fromTenThousand});

  show("overImg", isBought);
  if (!isBought) onTap("bg", [&goods, sale] { globalManager.tipsManager->showSale(goods.templateId, sale); });
}

void MysticalShopItem::showDiscount(int tenths) {
  constexpr int HALF_PRICE_TENTHS = 5, FULL_PRICE_TENTHS = 10;
  // Only 5 to 9 tenths show a badge. 5 has its own picture, 7 gives 7 - 5 = 2 and so
  // ui_discountIcon2.png, and 4 or 10 hides the badge.
  bool isReduced = tenths >= HALF_PRICE_TENTHS && tenths < FULL_PRICE_TENTHS;
  show("discountImg", isReduced);
  if (!isReduced) return;
  showFrame("discountImg", tenths == HALF_PRICE_TENTHS ? "flag/ui_discountIco0.png"
                                                       : formatText("flag/ui_discountIcon%s.png", tenths - HALF_PRICE_TENTHS));
  set("discountLabel", texts(Word::discount, tenths));
}
