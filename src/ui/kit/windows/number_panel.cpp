/*
 * Lets the player type a count on a keypad and hands it to the asker's handler. ask() puts the
 * panel into one of two static slots, and the constructor wires the keys, which change the number
 * through setTyped() and so redraw the view. getCount() is the one place where the typed number
 * becomes a count, so the label, the total and confirm() agree. The panel closes after confirm()
 * only if the handler returns an empty text.
 */
#include "ui/kit/windows/number_panel.h"

#include <algorithm>

#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/windows/panel_slot.h"

// The number that the keypad shows at first: 1 if 99 or more can be bought, otherwise `purchase.initial`. Without this, it is as many as
// the player can pay, but only 1 if the price is in gold or VIP points.
static int initialCount(const ShopGoodsTemplateInfo& offer, const NumberPanel::Purchase& purchase) {
  constexpr int MIN_LARGE_LIMIT = 99;
  if (purchase.max >= MIN_LARGE_LIMIT) return 1;
  if (purchase.initial) return std::min(*purchase.initial, purchase.max);
  switch (offer.payType) {
    case PayType::BINGDGOLD:
    case PayType::COPPER:
    case PayType::GONGXIAN:
    case PayType::HONOUR:
    case PayType::PRESTIGE:
      // With a balance of 1000 and a price of 300, 3 are shown, or purchase.max if that is lower.
      // A price of 0 or less must not reach the division, so it gives the maximum. The minimum is
      // taken in 64 bits before the cast, so a huge balance cannot overflow the int.
      return offer.price <= 0 ? purchase.max
                              : static_cast<int>(std::min<int64_t>(purse::balance(offer.payType) / offer.price, purchase.max));
    default: return std::min(1, purchase.max);
  }
}

// If confirming a keypad opens another one, the first keypad stays, because its purchase is still pending. The second keypad is placed to
// the left of it, because the right side is for notices.
void NumberPanel::ask(Question question) {
  static PanelSlot<NumberPanel> keypad, secondKeypad{[](NumberPanel& panel) {
    globalManager.uiClickContainer->addItem(panel);
    // Stops at the left edge: a panel 400 wide at x = 300 goes to 0, not to -100.
    panel.x(std::max(panel.x() - panel.size().w, 0.f));
  }};
  // isConfirming_ is set only while the first keypad's handler runs, so it is true here if that
  // handler asks the new question. Reopening the first slot would then dispose of a panel whose
  // confirm() has not returned yet.
  bool isFirstPending = keypad && keypad->isConfirming_;
  (isFirstPending ? secondKeypad : keypad).reopen(std::move(question));
}

void NumberPanel::showShopGoodsTemplate(const ShopGoodsTemplateInfo& offer, Purchase purchase, ConfirmHandler onConfirm) {
  ask({.goods = offer.getGoodsTemplate(),
       .max = purchase.max,
       .initial = initialCount(offer, purchase),
       .buttonKey = Word::buy,
       .price = offer.totalPrice(),
       .buyAndUse = purchase.buyAndUse,
       .onConfirm = std::move(onConfirm)});
}

void NumberPanel::showGoodsInfo(const GoodsInfo& stack, ConfirmHandler onConfirm) {
  ask({.goods = stack.getTemplate(), .max = stack.count, .initial = stack.count, .onConfirm = std::move(onConfirm)});
}

NumberPanel::NumberPanel(Question question) : PopUp("NumberPanel"), question_(std::move(question)) {
  closeOnMapChange();
  show("gridIcon", question_.goods);
  show("nameLabel", question_.goods);
  if (question_.goods) {
    showReward(*this, "gridIcon", {question_.goods->templateId});
    showGoodsName(at<Label>("nameLabel"), *question_.goods);
  }
  bool isForTheBag = question_.goods && question_.price && !question_.buyAndUse;
  show("ownedLabel", isForTheBag);
  if (isForTheBag) set("ownedLabel", texts("NumberPanel.owned", models::goodsInfoList->getGoodsCount(question_.goods->templateId)));
  set("countCaption", texts("NumberPanel.text4"));
  set("priceCaption", texts(Word::costs));
  show("copperCostCon", question_.price.has_value());
  if (question_.price) {
    auto currency = question_.price->payType == PayType::VIPSCORE ? "" : purse::getMoneyFrameName(question_.price->payType);
    showFrame("payImg", currency);
    show("payLabel", currency.empty());
  }
  set("buyBtn", texts(question_.buttonKey));
  show("buyBtn", !question_.buyAndUse);
  show("buyAndUseBtn", question_.buyAndUse);

  for (int digit = 0; digit <= 9; ++digit) onTap("btn" + std::to_string(digit), [this, digit] { addDigit(digit); }, Click::Silent);
  // Drops the last digit, so 125 becomes 12. Before anything is typed, it replaces the initial
  // number with 0.
  onTap("delBtn", [this] { setTyped(std::max<int64_t>(typed_, 0) / 10); });
  onTap("clearBtn", [this] { setTyped(0); });
  onTap("buyBtn", [this] { confirm(); });
  onTap("buyAndUseBtn", [this] { confirm(); });
  purse::watch(&NumberPanel::updateView, this);
  updateView();
}

// Only the result is capped, not typed_: with a maximum of 120, typing 150 shows 120, and deleting
// a digit then gives 15.
int NumberPanel::getCount() const { return typed_ < 0 ? question_.initial : static_cast<int>(std::min<int64_t>(typed_, question_.max)); }

void NumberPanel::addDigit(int digit) {
  // Digits are ignored once the maximum is reached, so for a positive maximum typed_ stays below
  // ten times that value. The first digit is accepted even if the initial number is already the
  // maximum, because it replaces that number.
  if (typed_ < 0 || getCount() < question_.max) setTyped(std::max<int64_t>(typed_, 0) * 10 + digit);
}

void NumberPanel::setTyped(int64_t number) {
  typed_ = number;
  updateView();
}

void NumberPanel::updateView() {
  set("countLabel", getCount());
  if (!question_.price) return;
  Price total{question_.price->payType, question_.price->amount * getCount()};
  set("priceLabel", total.amount);
  // Too little money only changes the colour. confirm() still calls the handler, which can refuse
  // with a reason.
  showColour("priceLabel", purse::has(total) ? palette::ink : palette::vermilion);
}

void NumberPanel::confirm() {
  int count = getCount();
  // The minimum is checked only here, because on the way to 50 the player has to pass through 5.
  if (count < question_.min) return notice().showTip(texts("NumberPanel.text1") + std::to_string(question_.min));
  isConfirming_ = true;
  auto refusal = question_.onConfirm ? question_.onConfirm(count) : "";
  isConfirming_ = false;
  if (refusal.empty()) dispose();
  else notice().showTip(refusal);
}
