/*
 * Shows the goods of the current group-buying period and, on a second page, those of the next.
 * periods_ and counts_ belong together: refreshPeriod replaces the periods and resets the counts
 * when a new period begins, and updateView calls it before drawing anything. Redrawing is
 * triggered by a swipe, by new buyer counts and by the end of the countdown. The cards are created
 * once and refilled each time.
 */
#include "features/festival/group_buy.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/server_clock.h"
#include "data/static/activities/activity_period.h"
#include "protocol/festival.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"

constexpr int GROUP_GOODS = DoubleElevenViewTwoTemplateInfo::GOODS;

DoubleElevenViewTwo::DoubleElevenViewTwo()
    : View("DoubleElevenViewTwo"),
      periods_(allTemplates::doubleElevenViewTwoTemplateList->getTempInfo(serverTime())),
      dots_(putPageDots(*this, "dots")) {
  set("nextCaption", texts("DoubleElevenViewTwo.text2"));
  // The cards must exist before updateView, which reaches them by index.
  for (int number = 1; number <= GROUP_GOODS; ++number) addCard(number);
  onSwipe(at<Widget>("swipeArea"), [this](int step) { setPage(step > 0); });
  bus().addEventListener(GlobalEventType::doubleElevenViewTwo_infoUpdate, &DoubleElevenViewTwo::setCountListInfo, this);
  updateView();
  CommonMessageAdder::sendDoubleElevenTwoInfo();
}

void DoubleElevenViewTwo::addCard(int number) {
  auto& card = put<View>(formatText("offer%s", number), "DoubleElevenViewTwoItem");
  setCaptions(card, {{"priceCaption", "DoubleElevenViewTwo.text3"},
                     {"oldCaption", "DoubleElevenViewTwo.text4"},
                     {"countCaption", "DoubleElevenViewTwo.text5"},
                     {"buyBtn", "DoubleElevenViewTwo.text6"}});
  card.onTap("buyBtn", [this, number] { buy(number); });
  // Relies on being called with 1, 2, 3 and so on, since showOffer finds card number n at index n
  // - 1.
  cards_.push_back(&card);
}

// When a new sales period begins, resets the numbers of buyers and requests them again, because they belong to the previous period.
void DoubleElevenViewTwo::refreshPeriod() {
  auto periods = allTemplates::doubleElevenViewTwoTemplateList->getTempInfo(serverTime());
  if (periods.current == periods_.current) return;
  // Stored before the request, so that the next call sees the same period and returns early
  // instead of requesting again.
  periods_ = periods;
  counts_ = {};
  showsNext_ = false;
  CommonMessageAdder::sendDoubleElevenTwoInfo();
}

void DoubleElevenViewTwo::setCountListInfo(const BuyerCounts& counts) {
  // Must come first: if the period has changed, it resets counts_ and would wipe out numbers
  // stored before it.
  refreshPeriod();
  counts_ = counts;
  updateView();
}

void DoubleElevenViewTwo::setPage(bool next) {
  // Without a next period, a swipe forward stays on the current page.
  showsNext_ = next && periods_.next;
  updateView();
}

bool DoubleElevenViewTwo::isRunning() const { return periods_.current && serverTime() < periods_.current->endTime; }

void DoubleElevenViewTwo::updateView() {
  // May switch back to the first page, so it has to run before showsNext_ is used below.
  refreshPeriod();
  show("pager", periods_.next != nullptr);
  dots_.show(2, showsNext_ ? 2 : 1);
  for (int number = 1; number <= GROUP_GOODS; ++number) showOffer(number, showsNext_ ? periods_.next : periods_.current);
  showTime();
}

// The countdown also runs while the page of the next period is shown, so that the page notices when that period begins.
void DoubleElevenViewTwo::showTime() {
  auto& clock = *models::systemDateInfo;
  show("currentHead", !showsNext_);
  show("nextHead", showsNext_);
  if (periods_.next) set("beginLabel", clock.secondsToDateString(clock.getZeroPassTime2(periods_.next->beginTime)));

  auto countTo = [this](ServerTime time, std::string_view captionKey) {
    set("timeCaption", texts(captionKey));
    timeLeft_.showAndStart(secondsUntil(time), [this] { updateView(); });
  };
  // Depends on the periods, not on the page shown. During a sale it counts to the end, between two
  // sales to the next beginning, and with nothing ahead it stops.
  if (isRunning()) return countTo(periods_.current->endTime, "DoubleElevenViewTwo.text1");
  if (periods_.next) return countTo(periods_.next->beginTime, "DoubleElevenViewTwo.text11");
  timeLeft_.stop();
  set("timeCaption", texts("DoubleElevenViewTwo.text12"));
  set("timeLabel", "");
}

void DoubleElevenViewTwo::showOffer(int number, const DoubleElevenViewTwoTemplateInfo* period) {
  auto& card = *cards_[number - 1];
  // Set before the early return, so a card without a period cannot be used to buy.
  card.showUsable("buyBtn", !showsNext_ && isRunning());
  if (!period) return;
  auto offer = period->offer(number);
  showNamedReward(card, "cell", "nameLabel", {offer.templateId, offer.count});
  showPrice(card, "price", {PayType::GOLD, offer.price});
  card.set("oldLabel", offer.oldPrice);

  // The counts belong to the current period, so the next one starts from 0. With a threshold of
  // 100 and 120 buyers, the current page shows 120/100 in the reached colour, while the next page
  // shows 0 and never counts as reached.
  int buyerCount = showsNext_ ? 0 : counts_.countList[number - 1];
  bool isReached = !showsNext_ && buyerCount >= offer.threshold;
  std::string rebate = std::to_string(GroupBuyInfo::REBATE_PERCENT) + "%";
  card.set("thresholdLabel", isReached ? texts("DoubleElevenViewTwo.text9") : texts("DoubleElevenViewTwo.text10", offer.threshold, rebate));
  card.set("countLabel", buyerCount, "/", offer.threshold);
  card.showColour("thresholdLabel", isReached ? palette::jade : palette::clay);
  card.showColour("countLabel", isReached ? palette::jade : palette::ink);
}

void DoubleElevenViewTwo::buy(int number) {
  // Also guarantees that periods_.current is not null when its price and id are read below.
  if (!isRunning()) return;
  // Each of the goods can be bought once per period, because the flags are reset together with the
  // counts.
  if (counts_.isBuyList[number - 1]) return notice().showTip(texts("DoubleElevenViewTwo.text7"));
  if (purse::check({PayType::GOLD, periods_.current->offer(number).price}))
    CommonMessageAdder::sendDoubleElevenTwoBuy(periods_.current->id, number);
}
