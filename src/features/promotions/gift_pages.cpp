#include "features/promotions/gift_pages.h"

#include <algorithm>
#include <utility>

#include "core/events/activity.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/rewards.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/activities/activity_period.h"
#include "data/static/activities/open_template.h"
#include "data/static/companions/companion_facts.h"
#include "features/promotions/open_rules.h"
#include "protocol/activities.h"
#include "protocol/companion_kind.h"
#include "protocol/promotions.h"
#include "ui/kit/shared/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

GiftListView::GiftListView(std::string_view rowLayout, int showType)
    : BaseOpenView(rowLayout), infoList_(models::openInfo->getInfoByShowType(showType)) {
  std::erase_if(infoList_, [](auto* row) { return row->itemList.empty(); });
  std::ranges::stable_sort(infoList_, {}, [](auto* row) { return row->condition(); });
}

bool GiftListView::getIsAccept(size_t place) const {
  auto& info = *infoList_[place];
  return info.count > 0 && models::openInfo->timesClaimed(info) >= info.count;
}

void GiftListView::showRepeatedClaim(View& row, size_t place) const {
  auto& info = *infoList_[place];
  int64_t waiting = claimsWaiting(info);
  row.set("claimBtn", texts("common.btnlabel37"));
  row.show("countBubble", waiting > 1);
  row.set("countLabel", waiting);
  row.onTap("claimBtn", [id = info.id] { CommonMessageAdder::getOpenAward(id); });
  showClaim(row, "claimBtn", "takenMark", claimState(waiting > 0, getIsAccept(place)));
}

void OpenView1::fill(View& row, size_t place) {
  auto& info = *infoList_[place];
  setCaptions(row, {{"kindLabel", "OpenView1Item.text1"}, {"giftLabel", "PanelTabGroupType.text27"}});
  row.set("amountLabel", info.conditionList, texts("OpenView1Item.text4"));
  fillCells(row, "cell", 4, info.itemList);
  showRepeatedClaim(row, place);
  row.show("timesLabel", !getIsAccept(place));
  row.set("timesLabel", texts("common.btnlabel69"), int64_t{info.count} - models::openInfo->timesClaimed(info), "/", info.count,
          texts("OpenView1Item.text5"));
}

void OpenView5::fill(View& row, size_t place) {
  auto& info = *infoList_[place];
  row.richText("conditionArea", texts("OpenView5Item.text2", info.conditionList));
  fillCells(row, "cell", 3, info.itemList);
  showRepeatedClaim(row, place);
  bool locked = !getIsAccept(place) && claimsWaiting(info) <= 0;
  int64_t missing = info.condition() * (int64_t{models::openInfo->timesClaimed(info)} + 1) - amountCounted(info);
  row.richText("missingArea", locked ? texts("OpenView5Item.text3", missing) : "", palette::clay);
}

static void openCompanion(int kind) {
  using namespace PanelTab;
  if (int from = companionFacts(kind).level; selfInfo().level < from) return notice().tip(texts("common.btnlabel50", from));
  switch (kind) {
    case CompanionKind::pet: return openPage(pet);
    case CompanionKind::rider: return openPage(rider);
    case CompanionKind::wing: return openPage(wing);
    case CompanionKind::god: return openWindow({god});
    case CompanionKind::sprite: return openWindow({sprite});
    case CompanionKind::fazhen: return openWindow({fazhen});
    case CompanionKind::longhun: return openWindow({longhun});
  }
}

bool OpenView2::getIsAccept(size_t place) const { return models::openInfo->timesClaimed(*infoList_[place]) > 0; }

void OpenView2::fill(View& row, size_t place) {
  auto& info = *infoList_[place];
  bool reached = isStageReached(info);
  row.set("kindLabel", companionFacts(kind_).name());
  row.set("amountLabel", stageText(static_cast<int>(info.condition())));
  setCaptions(row, {{"giftLabel", "PanelTabGroupType.text27"}, {"claimBtn", reached ? "common.btnlabel37" : "OpenView2Item.text4"}});
  fillCells(row, "cell", 4, info.itemList);
  row.onTap("claimBtn", [reached, id = info.id, kind = kind_] { reached ? CommonMessageAdder::getOpenAward(id) : openCompanion(kind); });
  showClaim(row, "claimBtn", "takenMark", getIsAccept(place) ? Claim::taken : reached ? Claim::ready : Claim::leads);
}

OpenView9::OpenView9() : GiftListView("openView9Item", OpenPageType::playerGoal) {
  std::ranges::stable_sort(infoList_, {}, &OpenTemplateInfo::begin);
  std::erase_if(infoList_, [today = ServerTime::ofClient().day()](auto* row) { return row->begin < today; });
  models::openInfo->addEventListener(GlobalEventType::playerInfo_rechargePeople, &OpenView9::getNumberUpdateHandler, this);
  CommonMessageAdder::sendGetPeople();
}

void OpenView9::updateItem() {
  BaseOpenView::updateItem();
  CommonMessageAdder::sendGetPeople();  // the player may be among those who have paid by now
}

void OpenView9::getNumberUpdateHandler() {
  showRows(infoList_.size());
  if (!std::exchange(told_, true)) setScroll();  // scrolls only once, because the player may be reading the list later
}

void OpenView9::fill(View& row, size_t place) {
  constexpr int MORE_THAN_NEEDED = 25;  // shown instead of any number above the goal
  auto& info = *infoList_[place];
  int64_t gold = info.condition(0), needed = info.condition(1), people = models::openInfo->numberPeople;
  bool running = info.period().runs();
  row.set("dayLabel", info.begin == 0 ? texts("OpenView9Item.openingDay") : texts("OpenView9Item.text2", info.begin));
  row.set("textLabel", texts("OpenView9Item.text3", gold));
  fillCells(row, "cell", 4, Rewards::ofCareer(info.itemList, selfInfo().career));
  int64_t shown = people > needed ? MORE_THAN_NEEDED : people;
  row.set("peopleLabel", running ? shown : 0, "/", needed);
  row.show("people", !getIsAccept(place));
  row.set("claimBtn", texts("common.btnlabel37"));
  row.onTap("claimBtn", [id = info.id] { CommonMessageAdder::getOpenAward(id); });
  showClaim(row, "claimBtn", "takenMark", claimState(running && people >= needed && amountCounted(info) >= gold, getIsAccept(place)));
}
