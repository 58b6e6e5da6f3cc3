/*
 * Lets the player collect stars from the pool and spend them, or gold, on an award. WishPanel asks
 * the server for the state of the stars and redraws on wish_infoUpdate; a countdown asks again
 * when the next star is due. A tap on a prize pool shows its stored awards, or requests them if
 * there are none yet. BaseWishAwardPanel then takes the choice and sends the wish. Both read their
 * numbers from models::homeInfo.
 */
#include "features/home/wish_panel.h"

#include "core/events/home.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/system_date_info.h"
#include "data/static/world/effect_template.h"
#include "engine/base/find.h"
#include "engine/scene/sprite.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/cells/goods_label.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

// A limit of 0 also counts as reached, because the comparison includes equality.
static bool hasAllStarsOfToday() { return models::homeInfo->hall().starTotalCount <= models::homeInfo->todaysGot; }

BaseWishAwardPanel::BaseWishAwardPanel(int pool) : PopUp("baseWishAward"), pool_(pool) {
  constexpr int CELL_COUNT = 6;
  auto& home = *models::homeInfo;
  // Pools count from 1 and the arrays from 0, so `pool` must be at least 1.
  price_ = home.hall().poolPrice[pool - 1];
  needStar_ = home.hall().needStar[pool - 1];
  auto& awards = home.wishAwardList[pool - 1];
  for (int number = 1; number <= CELL_COUNT; ++number) {
    auto* award = findNth(awards, number);
    bool isTaken = award && award->taken;
    set(formatText("gotLabel%s", number), isTaken ? texts("BaseWishAwardPanel.taken") : "");
    if (!award) continue;
    auto& cell = showReward(*this, formatText("awardCell%s", number), {award->templateId, award->count});
    cell.setGray(isTaken);
    cell.setClickHandler([this, slotNumber = award->slotNumber] { select(slotNumber); });
    cell.setDoubleClickHandler([id = award->templateId] { showGoodsTip(id); });
    // cells_ holds just the awards that can still be won, keyed by the slot number that the wish
    // sends and not by the position of the cell. Taken awards stay visible but grey.
    if (!isTaken) cells_[award->slotNumber] = &cell;
  }
  // The map is ordered, so the award with the lowest slot number is chosen at first.
  if (!cells_.empty()) select(cells_.begin()->first);
  showUsable("wishBtn", !cells_.empty());
  setCaptions(*this, {{"hintLabel", "BaseWishAwardPanel.text1"}, {"wishBtn", "BaseWishAwardPanel.text2"}});
  show("stars", home.starAmount >= needStar_);
  set("starsLabel", needStar_);
  if (home.starAmount < needStar_) showPrice(*this, "price", {PayType::GOLD, price_});
  // Attached only if an award is left, so wish() runs with a valid selection.
  if (!cells_.empty()) onTap("wishBtn", [this] { wish(); });
}

void BaseWishAwardPanel::select(int slotNumber) {
  // Taken awards have a click handler as well, and this check makes it do nothing for them.
  if (!cells_.contains(slotNumber)) return;
  selectGood_ = slotNumber;
  for (auto [each, cell] : cells_) cell->showSelectedIcon(each == slotNumber);
}

void BaseWishAwardPanel::wish() {
  // Gold replaces the stars entirely: with 12 of 20 stars, the player is asked for the full
  // price_, not for a part of it. The lambda keeps this decision, so a confirmed wish is sent with
  // the payment that the question named.
  bool needsGold = models::homeInfo->starAmount < needStar_;
  auto send = [this, needsGold] {
    // The window closes only if wish() reports success, so otherwise the selection remains.
    if (HomeMessageSender::wish({pool_, selectGood_, needsGold})) dispose();
  };
  if (!needsGold) send();
  else if (purse::check({PayType::GOLD, price_})) Alert::ask(*this, {.text = texts("BaseWishAwardPanel.text3", price_), .onOk = send});
}

WishPanel::WishPanel() : BuildingPanel("wishPanel", Building::pool), nextStarCountDown_(at<Label>("timeLabel")) {
  set("titleLabel", texts("WishPanel.text2", models::homeInfo->hall().poolLevel));
  setCaptions(*this, {{"collectBtn", "WishPanel.text1"},
                      {"amountCaption", "WishPanel.text3"},
                      {"timeCaption", "WishPanel.text4"},
                      {"poolBtn1", "WishPanel.text8"},
                      {"poolBtn2", "WishPanel.text9"},
                      {"poolBtn3", "WishPanel.text10"}});
  showRichText("detailArea", descriptions("10037"));
  for (int pool = 1; pool <= HomeInfo::POOL_COUNT; ++pool)
    onTap(formatText("poolBtn%s", pool), [this, pool] {
      // An empty list means that the awards have not been loaded. The reply, WISH_AWARD_LIST,
      // opens the window through HomePanel::showWishAwardPanel().
      if (models::homeInfo->wishAwardList[pool - 1].empty()) HomeMessageSender::getWishAwardList(pool);
      else showAwards(pool);
    });
  for (int star = 1; star <= HomeInfo::MAX_UNCOLLECTED_STARS; ++star) show(formatText("star%s", star), false);
  onTap("collectBtn", [this] { collect(); });
  bus().addEventListener(GlobalEventType::wish_infoUpdate, &WishPanel::updateStars, this);
  // Asked last, when the listener is in place. Until an answer comes, the stars stay hidden.
  HomeMessageSender::getWishTime();
}

void WishPanel::showAwards(int pool) { awards_.reopen(pool); }

void WishPanel::updateStars() {
  constexpr int MARGIN_SECONDS = 5;
  auto& home = *models::homeInfo;
  for (int number = 1; number <= HomeInfo::MAX_UNCOLLECTED_STARS; ++number) {
    auto& star = at<Widget>(formatText("star%s", number));
    star.enabled(number <= home.canGetStar);
    // Removes the effect of the previous update, so that repeated updates do not pile effects on
    // the same star.
    clearArea(star);
    if (star.enabled()) playEffectOn(star, EffectTemplateList::activity);
  }
  set("amountLabel", home.starAmount, texts("WishPanel.text6"));
  set("collectBtn", texts("WishPanel.text1"), "(", home.canGetStar, ")");
  greyUnless(at<Button>("collectBtn"), home.canGetStar > 0 && !hasAllStarsOfToday());
  // Stopped before the return below, so a full pool or a reached daily limit leaves no countdown
  // running.
  nextStarCountDown_.stop();
  if (home.canGetStar >= HomeInfo::MAX_UNCOLLECTED_STARS || hasAllStarsOfToday()) return set("timeLabel", texts("WishPanel.text5"));
  int64_t gathered = home.wishStartTime + home.secondsSinceStars();
  // The margin makes the question to the server fall a little after the star is due. With a starCD
  // of 600, a start time of 100 and 50 seconds since then, 605 - 150 leaves 455. The minimum of 1
  // covers an overdue star.
  int64_t secondsLeft = std::max<int64_t>(1, int64_t{home.hall().starCD} + MARGIN_SECONDS - gathered);
  set("timeLabel", models::systemDateInfo->secondsToDateString8(secondsLeft));
  nextStarCountDown_.start(static_cast<double>(secondsLeft), HomeMessageSender::getWishTime);
}

void WishPanel::collect() {
  if (models::homeInfo->canGetStar <= 0) return notice().showTip(texts("WishPanel.text7"));
  if (hasAllStarsOfToday()) return notice().showTip(texts("WishPanel.text5"));
  HomeMessageSender::getAllStar();
  // Asks for the new state right after collecting, so that the stars and the countdown can be
  // brought up to date.
  HomeMessageSender::getWishTime();
}
