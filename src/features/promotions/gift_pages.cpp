/*
 * Fills the lists of gifts that the player earns by paying, by raising companions or by reaching
 * goals together with others. GiftListView collects the rows of one show type in its constructor,
 * and each fillRow turns one of them into texts, cells and a claim button. A row's index is its
 * place in infoList_, so filtering and sorting must be over before rows are shown. Claims send the
 * id of the gift, and the state of the buttons comes from models::openInfo.
 */
#include "features/promotions/gift_pages.h"

#include <algorithm>
#include <utility>

#include "core/events/promotions.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/rewards.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/activities/activity_period.h"
#include "data/static/activities/open_template.h"
#include "data/static/companions/companion_facts.h"
#include "features/promotions/open_rules.h"
#include "protocol/activities.h"
#include "protocol/companion_kind.h"
#include "protocol/promotions.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

GiftListView::GiftListView(std::string_view rowLayout, int showType)
    : BaseOpenView(rowLayout), infoList_(models::openInfo->getInfoByShowType(showType)) {
  // Gifts without items are left out. The others are ordered by rising condition, so the easiest
  // one comes first.
  std::erase_if(infoList_, [](auto* row) { return row->itemList.empty(); });
  std::ranges::stable_sort(infoList_, {}, [](auto* row) { return row->condition(); });
}

bool GiftListView::getIsAccept(size_t index) const {
  auto& info = *infoList_[index];
  // A gift that can be claimed 3 times is finished after the third claim. With a count of 0 it
  // never counts as finished.
  return info.count > 0 && models::openInfo->timesClaimed(info) >= info.count;
}

// Sets up the button for gifts that can be claimed several times. The bubble with the number
// appears only from 2 claimable gifts on.
void GiftListView::showRepeatedClaim(View& row, size_t index) const {
  auto& info = *infoList_[index];
  int64_t claimableCount = claimableGiftCount(info);
  row.set("claimBtn", texts(Word::claim));
  row.show("countBubble", claimableCount > 1);
  row.set("countLabel", claimableCount);
  row.onTap("claimBtn", [id = info.id] { CommonMessageAdder::getOpenAward(id); });
  showClaim(row, "claimBtn", "takenMark", claimState(claimableCount > 0, getIsAccept(index)));
}

void OpenView1::fillRow(View& row, size_t index) {
  auto& info = *infoList_[index];
  setCaptions(row, {{"kindLabel", "OpenView1Item.text1"}, {"giftLabel", Word::welfare}});
  row.set("amountLabel", info.conditionList, texts("OpenView1Item.text4"));
  fillCells(row, "cell", 4, Rewards::ofAllCareers(info.itemList));
  showRepeatedClaim(row, index);
  row.show("timesLabel", !getIsAccept(index));
  // With a count of 3 and one claim made, this shows 2/3 as left.
  row.set("timesLabel", texts(Word::left), int64_t{info.count} - models::openInfo->timesClaimed(info), "/", info.count, texts(Word::times));
}

void OpenView5::fillRow(View& row, size_t index) {
  auto& info = *infoList_[index];
  row.showRichText("conditionArea", texts("OpenView5Item.text2", info.conditionList));
  fillCells(row, "cell", 3, Rewards::ofAllCareers(info.itemList));
  showRepeatedClaim(row, index);
  // The missing gold is shown only while nothing can be claimed and claims are left.
  bool isLocked = !getIsAccept(index) && claimableGiftCount(info) <= 0;
  // Each further claim needs the condition once more. With a condition of 100, two claims made and
  // 250 gold counted, the third gift is due at 300, so 50 are missing.
  int64_t missing = info.condition() * (int64_t{models::openInfo->timesClaimed(info)} + 1) - countedGold(info);
  row.showRichText("missingArea", isLocked ? texts("OpenView5Item.text3", missing) : "", palette::clay);
}

// Opens the place where the player can raise this companion, or tells the level that is needed
// first. Some kinds have a page, others a window.
static void openCompanion(CompanionKind::Kind kind) {
  using namespace PanelTab;
  int minLevel = companionFacts(kind).minPlayerLevel;
  if (selfInfo().level < minLevel) return notice().showTip(texts(Word::needsLevel, minLevel));
  switch (kind) {
    case CompanionKind::none: return;
    case CompanionKind::pet: return openPage(pet);
    case CompanionKind::rider: return openPage(rider);
    case CompanionKind::wing: return openPage(wing);
    case CompanionKind::god: return openWindow({god});
    case CompanionKind::sprite: return openWindow({sprite});
    case CompanionKind::fazhen: return openWindow({fazhen});
    case CompanionKind::longhun: return openWindow({longhun});
  }
}

// Here one claim finishes the row, whatever its count says.
bool OpenView2::getIsAccept(size_t index) const { return models::openInfo->timesClaimed(*infoList_[index]) > 0; }

void OpenView2::fillRow(View& row, size_t index) {
  auto& info = *infoList_[index];
  bool hasStage = isStageReached(info);
  row.set("kindLabel", companionFacts(kind_).name());
  row.set("amountLabel", stageText(static_cast<int>(info.condition())));
  setCaptions(row, {{"giftLabel", Word::welfare}, {"claimBtn", hasStage ? Word::claim : "OpenView2Item.text4"}});
  fillCells(row, "cell", 4, Rewards::ofAllCareers(info.itemList));
  // The button claims if the stage was reached when the row was filled, and otherwise leads to the
  // companion. The row must be refilled before a newly reached stage can be claimed.
  row.onTap("claimBtn", [hasStage, id = info.id, kind = kind_] {
    if (hasStage) CommonMessageAdder::getOpenAward(id);
    else openCompanion(kind);
  });
  auto claim = hasStage ? Claim::ready : Claim::leads;
  // A claimed gift is shown as taken even if its stage test would now give another state.
  showClaim(row, "claimBtn", "takenMark", getIsAccept(index) ? Claim::taken : claim);
}

OpenView9::OpenView9() : GiftListView("openView9Item", OpenPageType::playerGoal) {
  // This sort is stable, so gifts of the same day keep the order by condition from the base class.
  std::ranges::stable_sort(infoList_, {}, &OpenTemplateInfo::begin);
  // On day 4, a gift that began on day 3 is dropped and one of day 4 stays. The day is read once,
  // so the list does not change while the page is kept.
  std::erase_if(infoList_, [today = serverCalendar().day()](auto* row) { return row->begin < today; });
  models::openInfo->addEventListener(GlobalEventType::playerInfo_rechargePeople, &OpenView9::getNumberUpdateHandler, this);
  // No rows are shown yet. They appear when the number of players arrives, so the listener is
  // registered before the request is sent.
  CommonMessageAdder::sendGetPeople();
}

void OpenView9::updateItem() {
  BaseOpenView::updateItem();
  CommonMessageAdder::sendGetPeople();  // the player may be among those who have paid by now
}

void OpenView9::getNumberUpdateHandler() {
  showRows(infoList_.size());
  if (hasScrolled_) return;  // the player may be reading the list already
  // Later answers, such as those to updateItem, refill the rows but leave the scroll position
  // alone.
  hasScrolled_ = true;
  setScroll();
}

void OpenView9::fillRow(View& row, size_t index) {
  constexpr int COUNT_ABOVE_GOAL = 25;  // shown instead of any number above the goal
  auto& info = *infoList_[index];
  int64_t neededGold = info.condition(0);
  int64_t neededPlayers = info.condition(1);
  int64_t playerCount = models::openInfo->numberPeople;
  bool isRunning = info.period().runs(serverCalendar());
  row.set("dayLabel", info.begin == 0 ? texts("OpenView9Item.openingDay") : texts("OpenView9Item.text2", info.begin));
  row.set("textLabel", texts("OpenView9Item.text3", neededGold));
  fillCells(row, "cell", 4, Rewards::ofCareer(info.itemList, selfInfo().career));
  int64_t shownCount = playerCount > neededPlayers ? COUNT_ABOVE_GOAL : playerCount;
  // The number of players counts only during the gift's own period; before that, the label shows
  // 0.
  row.set("peopleLabel", isRunning ? shownCount : 0, "/", neededPlayers);
  row.show("people", !getIsAccept(index));
  row.set("claimBtn", texts(Word::claim));
  row.onTap("claimBtn", [id = info.id] { CommonMessageAdder::getOpenAward(id); });
  // The gift needs all three: its period is running, enough players have paid and the player's own
  // gold reaches condition 0.
  bool isReached = isRunning && playerCount >= neededPlayers && countedGold(info) >= neededGold;
  showClaim(row, "claimBtn", "takenMark", claimState(isReached, getIsAccept(index)));
}
