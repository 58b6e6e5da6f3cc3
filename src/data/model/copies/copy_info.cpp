/*
 * Tracks attempts and progress by dungeon id and leads entering and leaving to the object that
 * holds the dungeon's data. The constructor registers the special objects, and other ids get a
 * plain one on first request. enter() makes one of them current, and quit() clears it unless the
 * dungeon is a public map. sweep() remembers the expected progress until applySweep() stores it.
 * Sweeps and resets both store progress through setMissions(), which also chooses the events.
 */
#include "data/model/copies/copy_info.h"

#include <algorithm>

#include "core/events/copies.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/split.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/welfare/vip_template.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Model<CopyInfo> models::copyInfo;

using namespace GlobalEventType;

constexpr int SWEEP_AWARD_TAKEN = 1;
constexpr int MAX_DAILY_ATTEMPTS = 1000;  // for invalid messages; no dungeon allows so many

CopyInfo::CopyInfo() {
  add(CopyId::LIANYU, copyLYInfo);
  add(CopyId::DEFENED, defenesCopyInfo);
  add(CopyId::QIN_QI_LINGJING, lingjingInfo);
  add(CopyId::SHU_LINGJING, copySanDaInfo);
  // The same object under a second id. Its copyId is therefore that of the last registration until
  // enter() sets it.
  add(CopyId::HUA_LINGJING, copySanDaInfo);
  add(CopyId::MINESWEEPER, copyMineSweepInfo);
  add(CopyId::SKYDREAMLAND, copySkyDreamLandInfo);
}

// Stores a pointer, not a copy, so the record must live as long as this object uses it.
void CopyInfo::add(int copyId, CopyInfoBase& record) {
  record.copyId = copyId;
  records_[copyId] = &record;
}

CopyInfoBase& CopyInfo::getCopyInfo(int copyId) {
  // plain_ owns the new object through a unique_ptr, so the pointer in records_ stays valid when
  // the vector grows.
  if (!records_.contains(copyId)) add(copyId, *plain_.emplace_back(std::make_unique<CopyInfoBase>()));
  return *records_[copyId];
}

void CopyInfo::initData(const CopyEnterCount& message) {
  // Dungeons that the message does not contain keep their values, here and in the next two lists.
  for (auto& copy : message.counts) countList_[copy.copyId] = std::clamp(copy.value, 0, MAX_DAILY_ATTEMPTS);
  for (auto& copy : message.maxMissions) maxMissionList_[copy.copyId] = copy.value;
  for (auto& copy : message.todayMaxMissions) todayMaxMissionList_[copy.copyId] = copy.value;
  for (auto& copy : message.chapters)
    if (copy.copyId == CopyId::EXPEDITION) chapter = copy.chapter;
  for (auto& copy : message.demonChapters)
    if (copy.copyId == CopyId::DEMON) ChapterLianyao = copy.chapter;
  for (auto& copy : message.tries) {
    if (copy.copyId != CopyId::QIN_QI_LINGJING) continue;
    lingjingInfo.count = copy.count;
    lingjingInfo.time = copy.time;
  }
  dispatch(playerInfo_copyDataUpdate);
}

void CopyInfo::enter(const CopyEnterIn& entry) {
  // Dispatches its event while currentCopyId is still that of the previous place.
  copyAddCount(entry.copyId, entry.count);
  globalData.currentCopyId = entry.copyId;
  currentCopyInfo = &getCopyInfo(entry.copyId);
  currentCopyInfo->copyId = entry.copyId;  // because several dungeons may share this object
  currentCopyInfo->mission = entry.missionId;
  // A value of 0 means that no mission of this dungeon was ever won.
  currentCopyInfo->isFirstTime = getMaxMission(entry.copyId) == 0;
  currentCopyInfo->over = false;
  // Called after the fields above are set, so that an override can use them.
  currentCopyInfo->entered();
  bus().dispatch(playerInfo_hideEnterPanel);
}

void CopyInfo::quit(int copyId) {
  int previousCopyId = std::exchange(globalData.currentCopyId, -1);
  // On a public map only the current id is reset; lastCopyId and the dungeon data stay, and
  // copy_left is not dispatched.
  if (CopyRules::has(copyId, CopyRules::PublicMap)) return;
  globalData.lastCopyId = previousCopyId;
  // Before clearCopy(), so that listeners can still read the data of the dungeon.
  bus().dispatch(copy_left);
  clearCopy();
}

void CopyInfo::clearCopy() {
  // There is no current object before the first enter().
  if (currentCopyInfo) currentCopyInfo->clear();
}

void CopyInfo::clearAllData() {
  countList_.clear();
  maxMissionList_.clear();
  todayMaxMissionList_.clear();
  sweepInfo_.clear();
  pendingSweep_.clear();
  // clearCopy() below reaches only the current dungeon, so the award state of every registered
  // object is reset here.
  for (auto& [copyId, record] : records_) {
    record->state = -1;
    record->restNum = 0;
  }
  globalData.lastCopyId = globalData.currentCopyId;
  globalData.currentCopyId = -1;
  chapter = ChapterLianyao = 0;
  clearCopy();
  lingjingInfo.count = LingJINGInfo::MAXCOUNT;
  lingjingInfo.time = lingjingInfo.lJShuTime = lingjingInfo.lJHuaTime = {};
}

void CopyInfo::copyAddCount(int copyId, int count) {
  // With 3 attempts used, a count of 1 gives 4 and a count of -5 gives 0.
  countList_[copyId] = std::clamp(getCopyCount(copyId) + count, 0, MAX_DAILY_ATTEMPTS);
  dispatch(playerInfo_copyCount);
}

int CopyInfo::getCopyLeftCount(int copyId) const {
  if (copyId == -1) copyId = globalData.currentCopyId;
  // This dungeon has no limit by count, so neither the table nor the used attempts matter.
  if (copyId == CopyId::DUJIE) return 1;
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId);
  if (!copy) {
    logOnce(formatText("copy %s", copyId), formatText("找不到副本:%s", copyId));
    return 0;
  }
  auto* vip =
      CopyRules::has(copyId, CopyRules::ExtraVipEntries) ? allTemplates::vipTemplateList->getTemplate(selfInfo().vipLevel) : nullptr;
  int vipAttempts = vip ? vip->materialCount : 0;
  // With 2 attempts a day, 3 more from VIP and 4 used, 1 is left. Without the VIP attempts the
  // same numbers give -2.
  return copy->dayTimes + vipAttempts - getCopyCount(copyId);
}

void CopyInfo::setMissions(const CopyMaxmission& missions) {
  int copyId = missions.copyId;
  // Overwrites without comparing, so a reset can also lower the progress.
  maxMissionList_[copyId] = missions.maxMission;
  todayMaxMissionList_[copyId] = missions.todayMaxMission;
  if (copyId == CopyId::LIANYU) dispatch(playerInfo_copyMissionAward);
  if (copyId == CopyId::MIJING || copyId == CopyId::EXPEDITION || allTemplates::copyTemplateList->isXMCopy(copyId))
    dispatch(playerInfo_copyTodayMax);
}

void CopyInfo::reset(const CopyMissionReset& message) {
  if (message.missions.copyId == CopyId::EXPEDITION) chapter = message.chapter;
  if (message.missions.copyId == CopyId::DEMON) ChapterLianyao = message.demonChapter;
  // Comes last, so that listeners of its events already see the new chapter.
  setMissions(message.missions);
}

void CopyInfo::sweep(int copyId, std::map<int, int> reached) {
  if (serverSocket().isAwaiting(MessageType::COPY_SD_ENTRUST)) return notice().showTip(texts(Word::purchasePending));
  // Remembered only if the request was sent; otherwise there will be no answer to apply it to.
  if (CommonMessageAdder::sendCopyEntrust(copyId)) pendingSweep_ = std::move(reached);
}

void CopyInfo::applySweep(const std::vector<GoodsCount>& goods) {
  // Emptying the list first means that another answer cannot apply the same purchase twice. The
  // maximum keeps today's progress from falling: reached 5 with 7 stored stays 7.
  for (auto [copyId, missionId] : std::exchange(pendingSweep_, {}))
    setMissions({copyId, getMaxMission(copyId), std::max(missionId, getTodayMaxMission(copyId))});
  dispatch(playerInfo_copyEntrus, goods);
}

void CopyInfo::addSweepInfo(const CopySdInfo& message) {
  for (auto& sweep : message.sweeps) {
    // Starts with an empty award, so goods from an earlier message do not add up.
    auto& info = sweepInfo_[sweep.copyId] = {sweep.missionId, sweep.times, sweep.endTime, {}};
    for (auto& goods : changeStrToIntList(sweep.award)) info.award.push_back({intAt(goods, 0), intAt(goods, 1)});
    // Experience and copper are added as items, so the list holds the whole award. Zero amounts
    // get no entry.
    if (sweep.exp > 0) info.award.push_back({CategoryType::expItem, sweep.exp});
    if (sweep.copper > 0) info.award.push_back({CategoryType::copperItem, sweep.copper});
    if (sweep.state != SWEEP_AWARD_TAKEN) CommonMessageAdder::sendCopySweepAward(sweep.copyId);
    // The event goes to the dungeon's own object, which is created here if needed.
    getCopyInfo(sweep.copyId).dispatch(playerInfo_copySweep);
  }
}

const CopySweepInfo* CopyInfo::getSweepInfo(int copyId) const { return findIn(sweepInfo_, copyId); }
