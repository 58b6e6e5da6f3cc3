/*
 * Copies server messages into the state of the special dungeons and then, in most cases, sends an
 * event to the screens. Fields are replaced as a whole, so a message overrides what was there
 * before. The entered and clear overrides reset values, so that an earlier stay does not show
 * through.
 */
#include "data/model/copies/special_copy_infos.h"

#include <algorithm>

#include "core/events/copies.h"
#include "core/events/guard.h"
#include "core/events/realms.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/realms.h"

using namespace GlobalEventType;

void CopyLYInfo::setMission(int awardState, int attemptsLeft) {
  // Keeps the low 15 bits, so state is never negative here and getState can read it. An awardState
  // of 5 (binary 101) means that chests 1 and 3 are taken.
  state = awardState & ((1 << CHEST_COUNT) - 1);
  restNum = attemptsLeft;
  // The event is sent from the shared copyInfo, not from this object, so listeners must register
  // there.
  models::copyInfo->dispatch(playerInfo_copyMissionAward);
}

void CopyLYInfo::setCopyKingInfo(const CopyKingRecord& record) {
  ranking = record.missions;
  myRank = record.myRank;
  bus().dispatch(playerInfo_lianyuCopyUpdate);
}

// Starts the view one chest before the first that is not taken, limited so that four chests fit.
// With chests 1 to 4 taken it returns 4; with the first 14 taken, 14 is cut to 12, which shows 12
// to 15.
int CopyLYInfo::getAwardLevel() const {
  int chest = 1;
  while (chest < CHEST_COUNT && getState(chest)) ++chest;
  return std::clamp(chest - 1, 1, CHEST_COUNT - 3);
}

int DefenesCopyInfo::getCalledCount(GuardKind::Kind kind) const {
  auto defenders = std::ranges::count(calledList, GuardKind::defender);
  return static_cast<int>(kind == GuardKind::defender ? defenders : std::ssize(calledList) - defenders);
}

void DefenesCopyInfo::updateTeamInfo(const GuardCopyInfo& message) {
  hp = message.hp;
  dispatch(defCopy_NpcHpUpdate);
  teamList = message.members;
  totalScore = message.totalScore;
  // Stays 0 if the player's nick is not in the list.
  selfScore = 0;
  for (auto& member : teamList)
    if (member.nick == selfInfo().nick) selfScore = member.score;
  std::ranges::stable_sort(teamList, std::greater(), &GuardCopyInfo::Member::score);
  dispatch(defCopy_teamListUpdate);
}

void DefenesCopyInfo::updateCallList(const GuardStars& message) {
  // A kind that the message leaves out ends with 0 stars, not with the 1 that entered sets.
  stars = {};
  for (auto& star : message.stars) stars[star.kind == GuardKind::defender ? 0 : 1] = star.star;
  dispatch(defCopy_callListUpdate);
}

void DefenesCopyInfo::updateCalledList(const CalledGuards& message) {
  calledList = message.kinds;
  dispatch(defCopy_calledListUpdate);
}

void DefenesCopyInfo::copyComplete() {
  // Sets over first, so listeners of the event already see the dungeon as ended.
  CopyInfoBase::copyComplete();
  dispatch(playerInfo_copyComplete, std::nullopt);
}

void DefenesCopyInfo::entered() {
  hp = 100;
  selfScore = totalScore = 0;
  stars = {1, 1};
  teamList.clear();
  calledList.clear();
}

void CopySanDaInfo::initSanDaHeartList(const SandaCopyInfo& message) {
  sign = message.sign;
  endTime = message.endTime;
  heartList = message.damages;
}

void CopyMineSweepInfo::update(const MineSweepInfo& message) {
  updateMonsterCount(message.monstersLeft);
  updateTimeInfo(message.secondsLeft);
  updateScore(message.score);
  skillTimes = message.skillTimes;
  dispatch(sweepSkillTime);
}

void CopyMineSweepInfo::clear() {
  CopyInfoBase::clear();
  skillTimes = awardExp = awardCopper = 0;
  goodsList.clear();
}

void CopySkyDreamLandInfo::setInfoUpdate(const SkydreamlandCopyinfo& message) {
  remianTime = message.endTime;
  mapId = message.mapId;
  flag = message.number;
  dispatch(update_copySkyDreamLandInfo);
}
