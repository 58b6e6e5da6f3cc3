/*
 * Runs the advancing of one companion and keeps stage, items, prices and wish value on the page in
 * step with the models. The start button, the tutorial event and an accepted offer to buy
 * automatically all lead to startAuto(). From there the AutoRun calls requestAttempt() for each
 * try, and showWish() tells it when an answer has come. A new stage or leaving the scene ends the
 * run.
 */
#include "features/companions/advance_view.h"

#include "core/events/companions.h"
#include "core/events/goods.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/activities/open_pages.h"
#include "data/static/companions/companion_template.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/companions/companion_checks.h"
#include "features/companions/companion_tabs.h"
#include "guide/red_dots/bag_tally.h"
#include "protocol/companions.h"
#include "protocol/item_uses.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/prices/stock_label.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/rules/goods_info_tester.h"

namespace {
constexpr int MIN_LEVEL_FOR_AUTO_BUY_OFFER = 53;
}  // namespace

// The companion is held by reference and must outlive the view. The previous wish value starts at
// the current one, so the first showWish() does not present an old value as a gain.
AdvanceView::AdvanceView(Companion& companion)
    : View("xiaofeiAdvance"),
      companion_(companion),
      previousWish_(companion.wish),
      attempts_(
          *this,
          {.firstDelayTicks = ATTEMPT_INTERVAL_FRAMES,
           .intervalTicks = ATTEMPT_INTERVAL_FRAMES,
           .request = [this] { return requestAttempt(); },
           .onChange = [this](bool isRunning) { set("start_btn", texts(isRunning ? "XiaofeiPanel.text34" : "XiaofeiPanel.text35")); }}) {
  auto& goods = *allTemplates::goodsTemplateList;
  auto& tabs = tabsOf(companion.kind);
  put<BaseGrid>("itemCell").setGoodsTempInfo(goods.getTemplate(companion.facts.advanceItem.id));
  put<BaseGrid>("wishCell").setGoodsTempInfo(goods.getTemplate(companion.facts.wishCard.id));
  set("checkLabel", texts(Word::buysMaterials));
  onTap("start_btn", [this] { toggleAdvancing(); });
  onTap("wish_btn", [this] { useOrBuyWishCard(); }, Click::Silent);
  onTap("wishInfo_btn", [this] {
    // Refreshes first, so an expired wish value is cleared before the pop-up shows the companion.
    showWish();
    if (companion_.getTemplate()) wishPopUp_.reopen(companion_, ZhufuPanel::Information);
  });
  if (tabs.talentTab) {
    set("talentBtn", texts(tabs.talentCaptionKey));
    onTap("talentBtn", [&tabs] { openPage(*tabs.talentTab); }, Click::Silent);
    // On the wing's page this button carries the red dot of the runes, on the others the second
    // dot of their own type.
    addRedDot(at<Widget>("talentBtn"), {companion.kind == CompanionKind::wing ? Dot{PopType::wingRune} : Dot{tabs.popType, 1}});
  }
  stageUpdate();
  showWish();

  companion.addEventListener(GlobalEventType::companion_stage, &AdvanceView::stageUpdate, this);
  companion.addEventListener(GlobalEventType::companion_info, &AdvanceView::showWish, this);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &AdvanceView::showItems, this);
  purse::watch(&AdvanceView::showItemsPrice, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &AdvanceView::showLimits, this);
  // Kinds without a tutorial event have the number 0 from the default in CompanionTabs and do not
  // subscribe.
  if (tabs.startEvent.number) bus().addEventListener(tabs.startEvent, &AdvanceView::startAuto, this);
}

void AdvanceView::onSceneChange(bool onScene) {
  // Without this, attempts would go on using up items while the player no longer sees the page.
  if (!onScene) attempts_.stop();
}

void AdvanceView::showLimits() {
  // A level that is too low takes precedence over the last stage, both in the text and in its
  // colour.
  bool isLocked = selfInfo().level < companion_.facts.minPlayerLevel;
  bool isAtTop = companion_.stage >= CompanionStage::MAX;
  if (isLocked) set("levelTipLabel", texts("XiaofeiPanel.text48", companion_.facts.minPlayerLevel));
  else set("levelTipLabel", texts(isAtTop ? "XiaofeiPanel.text33" : "XiaofeiPanel.text43"));
  showColour("levelTipLabel", isLocked ? palette::vermilion : palette::clay);
  showUsable("start_btn", !isLocked, !isAtTop);
}

void AdvanceView::stageUpdate() {
  // Has to come before the caption: stopping a run can write to the same button through onChange,
  // and the caption for the stage must be the one that stays.
  attempts_.stop();
  set("start_btn", texts(companion_.getTemplate() ? "XiaofeiPanel.text40" : "XiaofeiPanel.text41"));
  showLimits();
  show("talentBtn", tabsOf(companion_.kind).talentTab && companion_.stage >= CompanionStage::MIN_FOR_TALENTS);
  showItems();
}

// Returns 0 for a companion without a template row and at the last stage, so the callers then find
// nothing missing.
int AdvanceView::needNum() const {
  auto* row = companion_.getTemplate();
  return row && companion_.stage < CompanionStage::MAX ? row->needItemCount : 0;
}

void AdvanceView::showItems() {
  int64_t cards = BagTally::ofCategory(companion_.facts.wishCard.category);
  bool isAtTop = companion_.stage >= CompanionStage::MAX;
  showStock(*this, "itemCountLabel", countAdvanceItems(companion_), needNum());
  showStock(*this, "wishCountLabel", cards, isAtTop ? 0 : 1);
  set("wish_btn", texts(cards > 0 ? Word::use : Word::buy));
  // The button is grey only if the player has cards that the last stage can no longer use. Without
  // cards it offers to buy and stays active.
  greyUnless(at<Button>("wish_btn"), !isAtTop || cards == 0);
  showItemsPrice();
}

// Shows the price of the items that are missing for the next attempt.
void AdvanceView::showItemsPrice() {
  // Negative if the bag holds more than needed, and then no price appears. If 12 are needed and 5
  // are there, 7 are missing; at 3 gold each the label says 21.
  int64_t missing = needNum() - countAdvanceItems(companion_);
  auto* offer = missing > 0 ? findOffer() : nullptr;
  set("itemsPrice", offer ? texts(Word::priceOfEachTry, purse::anyGoldText(offer->price * missing)) : "");
}

const ShopGoodsTemplateInfo* AdvanceView::findOffer() const {
  return allTemplates::shopTemplateList->getForgeShopItems(companion_.facts.advanceItem.id).gold;
}

void AdvanceView::showWish() {
  // Every companion_info event counts as the answer to the current attempt, so this call must stay
  // even when nothing on the page changes.
  attempts_.onAnswer();
  // Must precede the reading of the wish value, or the bar and the next comparison would use an
  // expired one.
  companion_.clearExpiredWish();
  auto* row = companion_.getTemplate();
  int wish = companion_.wish;
  bool hasMaximum = row && row->maxWishTop > 0;
  showPercent("zhufuBar", wishPercent(companion_));
  set("zhufuLabel", hasMaximum ? formatText("%s/%s", wish, row->maxWishTop) : "");
  // Only gains are shown: from 40 to 55 the effect says 15, while a fall to 0 after advancing
  // shows none.
  if (wish > previousWish_ && onScene()) PlusNumberEffect::show(wish - previousWish_, at<Widget>("zhufuLabel").windowRect().centre());
  // Updated even off the scene, so gains made there are not added to the next number shown.
  previousWish_ = wish;
}

// For a companion that is not owned yet, the same button asks the server to activate it, but only
// for kinds that can be hidden. For the others it shows a tip.
void AdvanceView::toggleAdvancing() {
  if (attempts_.isRunning()) attempts_.stop();
  else if (companion_.getTemplate()) startAuto();
  else if (CompanionKind::canHide(companion_.kind)) CommonMessageAdder::requestCompanionActivation(companion_.kind);
  else notice().showTip(texts("XiaofeiPanel.notOwned", companion_.facts.name()));
}

void AdvanceView::startAuto() {
  // Checked here as well as in toggleAdvancing(), because the tutorial event calls this method
  // directly.
  if (!companion_.getTemplate()) return;
  if (companion_.stage >= CompanionStage::MAX) return notice().showTip(texts("XiaofeiPanel.text33"));
  attempts_.start();
}

bool AdvanceView::requestAttempt() {
  bool autoBuy = at<CheckBox>("checkBox").selected();
  int64_t missing = needNum() - countAdvanceItems(companion_);
  auto* offer = findOffer();
  // Stays 0 if the box is not ticked or the shop has no offer, so then the bag alone must suffice.
  int64_t buyable = autoBuy && offer ? GoodsInfoTester::getCanBuyCount(*offer, true) : 0;
  // If 10 are needed and 4 are in the bag, 6 are missing: the attempt goes out if the player can
  // buy at least 6. With enough items in the bag, the missing number is 0 or less and passes
  // without buying.
  if (missing <= buyable) {
    XiaofeiMessageSender::sendAdvance(companion_.kind, autoBuy);
    return true;
  }
  notice().showTip(texts(autoBuy ? "XiaofeiPanel.text36" : "XiaofeiPanel.text37"));
  if (!autoBuy && selfInfo().level >= MIN_LEVEL_FOR_AUTO_BUY_OFFER) offerAutoBuy();
  return false;
}

void AdvanceView::offerAutoBuy() {
  Alert::ask(*this, {.text = texts("XiaofeiPanel.text50", ColorType::ITEMCOLOR2_STR, ColorType::ITEMCOLOR7_STR), .onOk = [this] {
                       // The box must be ticked before the restart, since requestAttempt() reads
                       // it to decide whether missing items may be bought.
                       at<CheckBox>("checkBox").selected(true);
                       startAuto();
                     }});
}

void AdvanceView::useOrBuyWishCard() {
  // Missing cards are handled before the stage, so the sale page can be opened even at the last
  // stage.
  if (BagTally::ofCategory(companion_.facts.wishCard.category) < 1) {
    if (selfInfo().level >= NewModuleLevelConfig::openLevel) openPage(OpenPageType::specialSale);
  } else if (companion_.stage >= CompanionStage::MAX) notice().showTip(texts("XiaofeiPanel.text33"));
  else if (companion_.stage < CompanionStage::MIN_FOR_WISH_CARDS) notice().showTip(texts("XiaofeiPanel.text49"));
  else CommonMessageAdder::useBless(companion_.kind);
}
