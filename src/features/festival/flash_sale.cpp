/*
 * Shows three neighbouring sale slots on three cards and sends purchases for the middle one.
 * updateView finds the current slot by server time and redraws all cards; it runs at the start,
 * when buyer lists arrive and when the countdown ends. infoList_ collects the buyers by slot
 * number and serves both the stock of the current slot and the buyer list of the previous one.
 * slotNumber_ must be up to date before either is read.
 */
#include "features/festival/flash_sale.h"

#include <algorithm>

#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/goods/rewards.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "engine/scene/scroll.h"
#include "protocol/festival.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/prices/discount_badge.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/text/wording.h"

// Draws what the three cards have in common. The slot may be null, before the first sale or after
// the last, and then the goods are hidden and the stock is blank. Only the first reward of a slot
// is shown. The time is blanked as well, so a countdown must be started after this call.
static void showSlotGoods(View& card, std::string_view titleKey, const DoubleElevenViewOneTemplateInfo* slot) {
  card.set("titleLabel", texts(titleKey));
  card.set("timeLabel", "");
  Rewards goods = slot ? Rewards(slot->award) : Rewards();
  card.show("goods", !goods.empty());
  card.set("stockLabel", slot ? std::to_string(slot->count) : "");
  if (goods.empty()) return;
  showNamedReward(card, "cell", "nameLabel", goods.front());
  showPrice(card, "price", {PayType::GOLD, slot->price}, {.align = Align::Centre});
  showDiscount(card, "badge", slot->discount);
}

// The cards are placed in the initialiser list because timeLeft_ and buyerRows_ refer to widgets
// inside them. The members must stay declared in this order.
DoubleElevenViewOne::DoubleElevenViewOne()
    : View("DoubleElevenViewOne"),
      previous_(put<View>("card1", "DoubleElevenViewOneItem")),
      current_(put<View>("card2", "DoubleElevenViewOneItem")),
      next_(put<View>("card3", "DoubleElevenViewOneItem")),
      timeLeft_(current_.at<Label>("timeLabel")),
      buyerRows_(previous_.at<ListView>("buyerList"), [this](int64_t index) { return makeBuyerRow(index); }) {
  constexpr Colour NOT_ON_SALE = Colour::hex(0xF0E6E9);
  for (auto* card : {&previous_, &current_, &next_}) {
    setCaptions(*card, {{"buyBtn", card == &next_ ? "DoubleElevenViewOneItem.text14" : "DoubleElevenViewOneItem.text1"},
                        {"stockCaption", "DoubleElevenViewOneItem.text2"}});
    card->show("buyArea", card != &previous_);
    card->show("buyers", false);
    card->showArt("board", "outPic/doubleElevenItemBg.png");
    if (card != &current_) card->showColour("board", NOT_ON_SALE);
  }
  next_.showUsable("buyBtn", false);
  current_.onTap("buyBtn", [this] { buy(); });
  // Sets slotNumber_, which the request below sends; until then it is 0.
  updateView();
  bus().addEventListener(GlobalEventType::doubleElevenViewOne_infoUpdate, &DoubleElevenViewOne::setData, this);
  CommonMessageAdder::sendDoubleElevenOneInfo(slotNumber_);
}

void DoubleElevenViewOne::setData(const std::map<int, std::vector<BuyerName>>& buyers) {
  for (auto& [slotNumber, names] : buyers) infoList_[slotNumber] = names;  // the message may contain the current slot only
  updateView();
}

// When slot 4 follows slot 3, the buyers collected under 3 move to the previous card without a new
// request.
void DoubleElevenViewOne::updateView() {
  auto& slots = *allTemplates::doubleElevenViewOneTemplateList;
  slotNumber_ = slots.getCurIndex(serverTime());
  showPrevious(slots.getTemplateById(slotNumber_ - 1));
  showCurrent(slots.getTemplateById(slotNumber_));
  showNext(slots.getTemplateById(slotNumber_ + 1));
}

void DoubleElevenViewOne::showPrevious(const Slot* slot) {
  showSlotGoods(previous_, "DoubleElevenViewOneItem.text7", slot);
  previous_.set("statusLabel", texts(slot ? Word::eventOver : "DoubleElevenViewOneItem.text15"));
  previous_.showColour("statusLabel", palette::vermilion);
  previous_.show("buyers", slot != nullptr);
  // Rows are identified by index alone, so those of an earlier slot or list are removed before the
  // new ones are shown.
  buyerRows_.show({});
  buyerRows_.show(allIndexes(slot ? infoList_[slotNumber_ - 1].size() : 0));
}

// Reads the list of the slot before slotNumber_, the same one that showPrevious took its row count
// from, so the index is in range.
Ref<Widget> DoubleElevenViewOne::makeBuyerRow(size_t index) {
  constexpr float FONT_SIZE = 16;
  auto& buyer = infoList_[slotNumber_ - 1][index];
  auto row = make<Label>();
  row->fontSize(FONT_SIZE);
  row->tint(palette::ink);
  row->text(withServer(buyer.serverId, buyer.name));
  return row;
}

void DoubleElevenViewOne::showCurrent(const Slot* slot) {
  showSlotGoods(current_, "DoubleElevenViewOneItem.text9", slot);
  ServerTime now = serverTime();
  // The end is exclusive. For a sale from 100 to 200, time 90 counts down 10 to the start, 150
  // counts down 50 to the end, and 200 is over. A missing slot also counts as over.
  bool isBeforeSale = slot && now < slot->beginTime, isOver = !slot || now >= slot->endTime;
  current_.set("statusLabel", texts(isBeforeSale ? "DoubleElevenViewOneItem.text10" : "DoubleElevenViewOneItem.text11"));
  // The button also works before the sale begins; buy then answers with a tip.
  current_.showUsable("buyBtn", !isOver);
  // Replaces the full stock set by showSlotGoods. With 50 items and 12 known buyers, 38 are left;
  // the lower limit avoids a negative number if the list is longer than the stock.
  if (slot) current_.set("stockLabel", std::max<int64_t>(0, slot->count - std::ssize(infoList_[slotNumber_])));
  if (isOver) timeLeft_.stop();
  else timeLeft_.showAndStart((isBeforeSale ? slot->beginTime : slot->endTime) - now, [this] { updateView(); });
}

void DoubleElevenViewOne::showNext(const Slot* slot) {
  auto& clock = *models::systemDateInfo;
  showSlotGoods(next_, "DoubleElevenViewOneItem.text12", slot);
  next_.set("statusLabel", "");
  if (!slot) return;
  std::string begin = clock.secondsToDateString7(clock.getZeroPassTime2(slot->beginTime));
  next_.set("statusLabel", begin, texts("DoubleElevenViewOneItem.text13"));
}

// Checks everything known locally before sending: the slot must have begun, the player must not be
// among its buyers yet, and there must be fewer buyers than items. Each entry in the list stands
// for one item sold.
void DoubleElevenViewOne::buy() {
  auto* slot = allTemplates::doubleElevenViewOneTemplateList->getTemplateById(slotNumber_);
  if (!slot || serverTime() > slot->endTime) return;
  auto& buyers = infoList_[slotNumber_];
  if (serverTime() < slot->beginTime) return notice().showTip(texts("DoubleElevenViewOneItem.text6"));
  if (contains(buyers, selfInfo().userId, &BuyerName::userId)) return notice().showTip(texts("DoubleElevenViewOneItem.text3"));
  if (std::ssize(buyers) >= slot->count) return notice().showTip(texts("DoubleElevenViewOneItem.text5"));
  if (purse::check({PayType::GOLD, slot->price})) CommonMessageAdder::sendDoubleElevenOneBuy(slotNumber_);
}
