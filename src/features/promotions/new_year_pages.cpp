/*
 * Runs the page for handing in gifts and the page for making wishes. Taps send requests, the
 * server's answers change models::operateInfo, and its events make the pages redraw. Picks on the
 * second page stay local until they are confirmed, in wishes_ by slot and in pickedPositions_ by
 * pool position, and both must change together. Each board from the server replaces these local
 * picks.
 */
#include "features/promotions/new_year_pages.h"

#include <algorithm>

#include "core/events/promotions.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/model/goods/rewards.h"
#include "data/model/server_clock.h"
#include "data/static/activities/operate_template.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "features/promotions/promotion_models.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/no_alert_utils.h"

using NewYear = NewYearTemplateInfo;

static void showDetails(View& page, const char* description) {
  page.set("detailsBtn", texts(Word::rewardDetails));
  onHelpTap(page, "detailsBtn", description, NARROW_HELP_WIDTH, Click::Silent);
}

static void handInGift() {
  if (models::goodsInfoList->getGoodsCount(NewYear::GIFT_ITEM) < 1) return notice().showTip(texts("NewSpringOne.text2"));
  // Counted before the request goes out. onGiftCount() uses this number to tell that a rise of the
  // total may be the player's own gift, and lowers it again.
  ++models::operateInfo->unconfirmedGifts;
  OperateMessageSender::newYearGive();
}

NewSpringOne::NewSpringOne() : OpenPage("springFestivalPanelOne") {
  showArt("springImg", "outPic/newSpring.png");
  for (auto rule : {"upperRule", "lowerRule"}) showArt(rule, "outPic/ui_line12.png");
  showDetails(*this, "10059");
  showCost(*this, "cell", NewYear::GIFT_ITEM, 1);
  set("giveBtn", texts("NewSpringOne.text1"));
  onTap("giveBtn", handInGift, Click::Silent);
  for (int stage = 1; stage <= NewYear::STAGES; ++stage) {
    auto* row = allTemplates::newYearTemplateList->getAwardByIndex(stage);
    // A stage without a row or without awards gets no tap handler, so front() is never called on
    // an empty list.
    Rewards awards = row ? Rewards(row->awards()) : Rewards();
    if (!awards.empty()) onTap(formatText("gift%s", stage), [id = awards.front().templateId] { showGoodsTip(id); }, Click::Silent);
  }
  // The listener is in place before the request. Until the answer comes, updateView() shows the
  // percentage that the model already holds.
  models::operateInfo->addEventListener(GlobalEventType::newYearGiven, &NewSpringOne::updateView, this);
  OperateMessageSender::newYearPercent();
  updateView();
}

// The bar and the label differ at the low end: at 2 percent the bar shows 5, so that it remains
// visible, but the label says 2. A value of 130 is cut to 100 in both.
void NewSpringOne::updateView() {
  constexpr double MIN_BAR_PERCENT = 5;
  double percent = std::min(100.0, models::operateInfo->percent);
  showPercent("progressBar", static_cast<float>(std::max(MIN_BAR_PERCENT, percent)));
  set("percentLabel", texts("NewSpringOne.text3", percent, "%"));
  // A full bar takes no more gifts.
  showUsable("giveBtn", percent < 100);
}

static void requestPrizesForItem() {
  if (models::goodsInfoList->getGoodsCount(NewYear::REFRESH_ITEM) < 1) return notice().showTip(texts("NewSpringTwo.text8"));
  OperateMessageSender::newYearRandomGoods(NewYearAwardRequest::withItem);
}

static void requestPrizesForGold() {
  // This runs when the question is answered with OK, so it tests the gold held at that moment and
  // not when the question opened.
  if (!purse::has({PayType::GOLD, NewYear::REFRESH_GOLD})) return notice().showTip(texts(Word::notEnoughDiamonds));
  OperateMessageSender::newYearRandomGoods(NewYearAwardRequest::withGold);
}

NewSpringTwo::NewSpringTwo() : OpenPage("springFestivalPanelTwo") {
  setCaptions(*this, {{"poolCaption", "NewSpringTwo.text1"},
                      {"wishCaption", "NewSpringTwo.text2"},
                      {"leftCaption", "NewSpringTwo.text3"},
                      {"itemBtn", "NewSpringTwo.text4"},
                      {"goldBtn", "NewSpringTwo.text5"},
                      {"confirmBtn", "NewSpringTwo.text6"}});
  showDetails(*this, "10060");
  for (int i = 1; i <= NewYear::POOL_SIZE; ++i) poolCells_.push_back(&put<BaseGrid>(formatText("poolCell%s", i)));
  for (int i = 1; i <= NewYear::WISH_COUNT; ++i) wishCells_.push_back(&put<BaseGrid>(formatText("wishCell%s", i)));
  onTap("itemBtn", requestPrizesForItem, Click::Silent);
  auto askForGold = [this] {
    Alert::ask(*this, {.text = texts("NewSpringTwo.text9"), .noAlertKey = NoAlertUtils::NEW_YEAR_REDEAL, .onOk = requestPrizesForGold});
  };
  onTap("goldBtn", askForGold, Click::Silent);
  onTap("confirmBtn", [this] { confirmWishes(); }, Click::Silent);
  models::operateInfo->addEventListener(GlobalEventType::newYearWish, &NewSpringTwo::onWishBoard, this);
  // Comes last because it requests the board, for which the listener and the cells must be ready.
  startDay();
}

// Calls itself again at the end of the countdown, which starts the next day's countdown and
// fetches the new day's board.
void NewSpringTwo::startDay() {
  untilMidnight_.showAndStart(secondsToMidnight(), [this] { startDay(); });
  OperateMessageSender::newYearWishInfo();
}

// Takes over the server's board and drops unconfirmed picks, since their positions may refer to a
// pool that has been replaced.
void NewSpringTwo::onWishBoard() {
  auto& wished = models::operateInfo->wishList;
  // Only a full set counts as confirmed. Three wishes lock the page, while none leave it open with
  // empty slots.
  isConfirmed_ = wished.size() == wishes_.size();
  wishes_ = {};
  pickedPositions_.clear();
  // The smaller size is the limit, so a list from the server that is too short or too long cannot
  // run past either end.
  for (size_t i = 0; i < std::min(wished.size(), wishes_.size()); ++i) {
    wishes_[i] = wished[i];
    pickedPositions_.push_back(wished[i].position);
  }
  updateView();
}

// If `onTap` is empty, a tap shows the item's tooltip.
static void showPrizeCell(BaseGrid& cell, const NewYearWishInfo::Prize* prize, std::function<void()> onTap) {
  // A position without a prize clears the cell and gives it a count of 1.
  cell.setGoodsTempInfo(prize ? allTemplates::goodsTemplateList->getTemplate(prize->templateId) : nullptr);
  cell.setCount(prize ? prize->count : 1);
  cell.setClickHandler(std::move(onTap));
}

// Redraws both rows of cells and replaces their tap handlers, since what a tap does depends on the
// picks and on isConfirmed_. Cells that can neither add nor remove a wish get an empty handler.
void NewSpringTwo::updateView() {
  using Tap = std::function<void()>;
  for (auto [position, cell] : numbered(poolCells_)) {
    auto* prize = findIn(models::operateInfo->awardList, position);
    bool isWished = contains(pickedPositions_, position);
    bool canAdd = prize && !isConfirmed_ && !isWished;
    // The handler keeps its own copy of the prize, so it does not depend on the entry in
    // awardList.
    showPrizeCell(*cell, prize, canAdd ? Tap([this, wanted = *prize] { addWish(wanted); }) : Tap());
    cell->setGray(isWished);
  }
  for (size_t index = 0; index < wishes_.size(); ++index) {
    auto* prize = wishes_[index] ? &*wishes_[index] : nullptr;
    bool canRemove = prize && !isConfirmed_;
    showPrizeCell(*wishCells_[index], prize, canRemove ? Tap([this, index] { removeWish(index); }) : Tap());
  }
  for (auto button : {"itemBtn", "goldBtn", "confirmBtn"}) showUsable(button, !isConfirmed_);
}

// Fills the first free slot but appends the position. With 4, 7 and 9 picked, removing 7 and
// adding 2 gives the slots 4, 2, 9 and the positions 4, 9, 2.
void NewSpringTwo::addWish(Prize prize) {
  auto emptyWish = std::ranges::find_if(wishes_, [](auto& wish) { return !wish; });
  if (emptyWish == wishes_.end()) return;
  *emptyWish = prize;
  pickedPositions_.push_back(prize.position);
  updateView();
}

// The slot must be filled, which holds because updateView() sets this handler only on cells with a
// prize. The position is read from the slot, so it has to be erased before the reset.
void NewSpringTwo::removeWish(size_t index) {
  std::erase(pickedPositions_, wishes_[index]->position);
  wishes_[index].reset();
  updateView();
}

// Sends pool positions, not item ids. The page is not locked here but in onWishBoard(), once the
// server returns the wishes.
void NewSpringTwo::confirmWishes() {
  if (pickedPositions_.size() < wishes_.size()) return notice().showTip(texts("NewSpringTwo.text11"));
  OperateMessageSender::newYearOK(pickedPositions_);
}
