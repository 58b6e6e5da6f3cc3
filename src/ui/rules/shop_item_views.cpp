/*
 * Fills the rows of a shop list and carries out the purchases that start from them. A discount row
 * is first built as a plain sale row, then puts its own condition, remaining count and buy action
 * on the same widgets. It listens to the offer, the hero and the guild, so these labels follow the
 * models. A tap leads to the number keypad, and the chosen count goes to buyDiscounted, which
 * checks it before a request is sent.
 */
#include "ui/rules/shop_item_views.h"

#include "core/events/guild.h"
#include "core/events/player.h"
#include "core/events/shop.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/league_info.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/windows/number_panel.h"
#include "ui/rules/goods_info_tester.h"

bool isForOwnCareer(const ShopGoodsTemplateInfo& offer) {
  auto* goods = offer.getGoodsTemplate();
  return goods && isForCareer(goods->needCareer);
}

ShopSaleItemView::ShopSaleItemView(const ShopGoodsTemplateInfo& offer, std::string_view layout) : View(layout) {
  constexpr std::string_view TAGS[] = {"flag/ui_newFlag.png", "flag/ui_hotFlag.png", "flag/ui_robFlag.png"};
  showReward(*this, "goodsCell", {offer.goodsTemplateId});
  auto* goods = offer.getGoodsTemplate();
  if (goods) showGoodsName(at<Label>("nameLabel"), *goods);
  showRichText("descriptArea", offer.descript(), palette::clay);
  set("priceLabel0", texts("ShopSaleItemView.text2"));
  showPrice(*this, "priceLabel", offer.totalPrice());

  auto* tag = findNth(TAGS, offer.tagType);
  show("typeIcon", tag);
  if (tag) {
    showFrame("typeIcon", *tag);
    set("typeLabel", texts(formatText("ShopSaleItemView.tag%s", offer.tagType)));
  }
  // Only a notice, which does not block buying: an item for level 40 shows it to a hero of level
  // 39, but not at level 40.
  bool isUsableLater = goods && goods->needLevel > selfInfo().level;
  show("limitCountLabel", isUsableLater);
  if (isUsableLater) set("limitCountLabel", texts("GoodsTipII.text6"), goods->needLevel);
  showColour("limitCountLabel", palette::vermilion);
  set("buyBtn", texts(Word::buy));
  // The handler keeps a reference, so the offer must outlive this row.
  onTap("buyBtn", [&offer] { GoodsInfoTester::shopBuy(offer); });
}

// The base class is built before info_, so it still reads `offer` before the pointer is moved
// away.
ShopDiscountItemView::ShopDiscountItemView(Ref<DiscountGoodsInfo> offer, std::string_view layout)
    : ShopSaleItemView(offer->row.offer, layout), info_(std::move(offer)) {
  showCondition();
  updateCount();
  onTap("buyBtn", [this] { askCountAndBuy(); });
  info_->addEventListener(GlobalEventType::shop_discountCount, &ShopDiscountItemView::updateCount, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &ShopDiscountItemView::showCondition, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_level, &ShopDiscountItemView::showCondition, this);
}

// The hero's level takes precedence: if both levels are too low, only that one is named. The
// button returns once both are reached.
void ShopDiscountItemView::showCondition() {
  auto& row = info_->row;
  bool isLevelTooLow = row.needLevel > selfInfo().level;
  bool isGuildTooLow = row.needLeagueLevel > models::leagueInfo->level;
  if (isLevelTooLow) set("conditionLabel", row.needLevel, texts("ShopDiscountItemView.text1"));
  else if (isGuildTooLow) set("conditionLabel", row.needLeagueLevel, texts("ShopDiscountItemView.text2"));
  else set("conditionLabel", "");
  show("buyBtn", !isLevelTooLow && !isGuildTooLow);
}

void ShopDiscountItemView::updateCount() {
  // Without a limit, the label keeps the level notice that the base constructor may have put
  // there.
  if (!info_->row.isLimited()) return;
  show("limitCountLabel", true);
  set("limitCountLabel", texts("ShopDiscountItemView.text3"), info_->canBuy);
  showColour("limitCountLabel", palette::clay);
}

// Looks the offer up again by its id, because it may have changed since the keypad opened. With 3
// left, a count of 4 is refused with the number 3. An offer that is gone is refused with 0.
std::string buyDiscounted(int id, int count, std::string_view tooManyKey) {
  auto offer = models::discountGoodsList->getInfo(id);
  if (count <= 0) return texts("QuickBuyPanel.text1");
  if (!offer || count > offer->canBuy) return texts(tooManyKey, offer ? offer->canBuy : 0);
  auto& row = offer->row;
  if (!GoodsInfoTester::shopGoodsMoneyCheck(row.offer, count)) return purse::shortage(row.offer.payType);
  return GoodsInfoTester::refusalUnless(CommonMessageAdder::sendShopDiscountBuy(LimitedShop::Type{row.type}, row.id, count));
}

void ShopDiscountItemView::askCountAndBuy() {
  auto& row = info_->row;
  // Must come before the keypad, whose maximum would otherwise be 0.
  if (row.isLimited() && info_->canBuy <= 0) return notice().showTip(texts("ShopDiscountItemView.text6"));
  if (selfInfo().level < row.needLevel) return notice().showTip(texts(Word::needsLevel, row.needLevel));
  NumberPanel::showShopGoodsTemplate(row.offer, {.max = row.isLimited() ? info_->canBuy : NumberPanel::MAX_COUNT},
                                     [id = row.id](int count) { return buyDiscounted(id, count, "ShopDiscountItemView.text5"); });
}
