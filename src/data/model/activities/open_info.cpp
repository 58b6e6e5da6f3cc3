/*
 * Selects the reward rows that are open at the current server time and stores the progress towards
 * them. updateList() fills allData_ and typeList; the lookups by page, type or id search allData_,
 * so they find nothing before it has run. The set methods store server messages and dispatch. The
 * hour event leads through a delayed refresh() to a new selection.
 */
#include "data/model/activities/open_info.h"

#include <algorithm>

#include "core/events/global.h"
#include "core/events/promotions.h"
#include "core/ticks.h"
#include "data/model/companions/companions.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/activities/open_pages.h"

Model<OpenInfo> models::openInfo;

// Stage awards get no page; findClaimableStage() finds them by their show type instead.
static bool hasPage(const OpenTemplateInfo& row) {
  return row.showType >= OpenPageType::recharge && row.showType <= OpenPageType::redPackets &&
         row.showType != OpenTemplateInfo::STAGE_AWARD_SHOW_TYPE;
}

OpenInfo::OpenInfo() { bus().addEventListener(GlobalEventType::global_systemHour, &OpenInfo::systemHourUpdateHandler, this); }

void OpenInfo::setSelfInfo(const OpenProgress& progress) {
  for (auto& row : progress.rows) {
    selfInfoList_[row.id] = row;
    dispatch(GlobalEventType::playerInfo_openInfo, row.id);
  }
  // The event without an id marks the end of the batch; it is sent even if there were no rows.
  dispatch(GlobalEventType::playerInfo_openInfo, std::nullopt);
}

void OpenInfo::setRankInfo(const OpenRank& rank) {
  auto& players = rankInfoList[rank.kind];
  players = rank.players;
  // The rank comes from the place after sorting, so the sort must precede the search: an own entry
  // at index 2 gives rank 3. Players with equal fight keep the order in which the server sent
  // them.
  std::ranges::stable_sort(players, std::greater{}, &OpenRankInfo::fight);
  auto ownEntry = std::ranges::find(players, selfInfo().userId, &OpenRankInfo::userId);
  rankList[rank.kind] = ownEntry == players.end() ? -1 : static_cast<int>(ownEntry - players.begin()) + 1;
  dispatch(GlobalEventType::playerInfo_rechargeRank);
}

void OpenInfo::setStageInfo(const OpenStage& stage) {
  stageList[stage.kind] = stage.value;
  dispatch(GlobalEventType::playerInfo_rechargeStage);
}

void OpenInfo::setPeopleNumber(int people) {
  numberPeople = people;
  dispatch(GlobalEventType::playerInfo_rechargePeople);
}

void OpenInfo::updateList() {
  allData_.clear();
  typeList.clear();
  bool hasRedPackets = models::consumenGiftInfo->redBagIsShow && models::consumenGiftInfo->redBagEndTime > serverTime();
  for (auto& row : allTemplates::openTemplateList->getTemplates()) {
    if (!row.isOpen(serverCalendar())) continue;
    // Stored before the page test, so getInfoByShowType() also finds rows without a page. The
    // pointers lead into the static table and are valid only while its rows stay in place.
    allData_.push_back(&row);
    if (!hasPage(row) || (row.showType == OpenPageType::redPackets && !hasRedPackets)) continue;
    if (!contains(typeList, row.showType)) typeList.push_back(row.showType);
  }
}

void OpenInfo::systemHourUpdateHandler() {
  constexpr int DELAY_FRAMES = 31;
  ticks().callAfter(DELAY_FRAMES, &OpenInfo::refresh, this);
}

void OpenInfo::refresh() {
  updateList();
  dispatch(GlobalEventType::playerInfo_openTemplate);
}

void OpenInfo::clearAllData() {
  // A refresh still waiting from the hour event would otherwise fill the lists again after the
  // reset.
  ticks().removeTick(&OpenInfo::refresh, this);
  allData_.clear();
  typeList.clear();
  rankInfoList.clear();
  rankList.clear();
  stageList.clear();
  selfInfoList_.clear();
}

OpenInfo::Rows OpenInfo::getInfoByShowType(int showType) const {
  Rows rows = allData_;
  std::erase_if(rows, [=](auto* row) { return row->showType != showType; });
  return rows;
}

OpenInfo::Rows OpenInfo::getInfoByType(int type) const {
  Rows rows = allData_;
  std::erase_if(rows, [=](auto* row) { return row->type != type || !hasPage(*row); });
  return rows;
}

const OpenTemplateInfo* OpenInfo::getTempInfoById(int id) const { return firstWith(allData_, id, &OpenTemplateInfo::id); }

const OpenSelfInfo* OpenInfo::getSelfInfoById(int id) const { return findIn(selfInfoList_, id); }

int OpenInfo::timesClaimed(const OpenTemplateInfo& row) const {
  auto* progress = getSelfInfoById(row.id);
  return progress ? std::max(0, progress->count) : 0;
}

// Goes through the rows in table order. With the companion at stage 5 and conditions 3, 4 and 6,
// of which 3 is claimed, the result is 4. Conditions of 0 or less are skipped, as 0 means that
// there is nothing to claim.
int OpenInfo::findClaimableStage(CompanionKind::Kind kind) const {
  auto& companion = models::companions->of(kind);
  for (auto* row : getInfoByShowType(OpenTemplateInfo::STAGE_AWARD_SHOW_TYPE)) {
    bool isReached = row->type == companion.facts.stageAwardType && row->condition() > 0 && row->condition() <= companion.stage;
    if (isReached && timesClaimed(*row) == 0) return static_cast<int>(row->condition());
  }
  return 0;
}
