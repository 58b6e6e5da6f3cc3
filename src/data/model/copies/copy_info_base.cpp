/*
 * Holds the counters, score and rewards of one dungeon. The update methods store their values and
 * then dispatch on this object, so listeners hear only about the dungeon whose object they
 * registered with; setAwardInfo() stores without an event. clear() resets the counters of a run
 * but keeps the award and the records of the best players.
 */
#include "data/model/copies/copy_info_base.h"

#include "core/events/copies.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "protocol/copies.h"

using namespace GlobalEventType;

const CopyTemplateInfo* CopyInfoBase::getCopy() const { return allTemplates::copyTemplateList->getTemplate(copyId); }

void CopyInfoBase::updateMonsterCount(int remaining, std::optional<int> total) {
  leftMonster = remaining;
  // Without a total the earlier one stays: after 10 of 10, an update with only 4 gives 4 of 10.
  totalMonster = total.value_or(totalMonster);
  dispatch(playerInfo_copyMonster);
}

void CopyInfoBase::updateTimeInfo(int remaining, std::optional<int> total) {
  leftTime = remaining;
  totalTime = total.value_or(totalTime);
  dispatch(playerInfo_copyTime);
}

void CopyInfoBase::updateScore(int value) {
  score = value;
  dispatch(playerInfo_score);
}

void CopyInfoBase::updateBall(const CopyMjInfo& waves) {
  monsterCurrentBall = waves.wave;
  monsterTotalBall = waves.waveCount;
  totalExp = waves.exp;
  totalCopper = waves.copper;
  auto* copy = getCopy();
  // The wave number serves as the mission id. The totals come from the server, but the reward of
  // the current wave comes from this row.
  auto* row = copy ? copy->findMission(waves.wave) : nullptr;
  if (!row) logOnce("wave", formatText("copy %s has no mission for wave %s", copyId, waves.wave));
  // 0 replaces the previous wave's reward if there is no row.
  currentExp = row ? row->awardExp : 0;
  currentCopper = row ? row->copper : 0;
  dispatch(playerInfo_copyMonsterBall);
}

void CopyInfoBase::setItemList(const CopyDropInfo& drops) {
  itemList = drops.goods;
  itemCount = 0;
  for (auto& [templateId, count] : itemList) {
    auto* goods = allTemplates::goodsTemplateList->getTemplate(templateId);
    // Copper stays in itemList but does not count as items: 500 copper and 2 stones give an
    // itemCount of 2. Goods without a template are counted.
    if (!goods || goods->categoryId != CategoryType::copperType) itemCount += count;
  }
  dispatch(playerInfo_materialBoxNum);
  // Set after the first event, whose listeners therefore still see the old experience.
  currentExp = totalExp = drops.exp;
  dispatch(playerInfo_copyExpUpdate);
}

void CopyInfoBase::setAwardInfo(const CopyDefencedaward& award) {
  goodsList = award.goods;
  awardExp = award.exp;
  awardCopper = award.copper;
  awardWave = award.wave;
}

void CopyInfoBase::setCopyKingInfo(const CopyKingRecord& record) {
  for (auto& king : record.missions) {
    // Creates the entry if needed. Missions that the message does not contain keep their records.
    auto& info = copyKings[king.missionId];
    info.kingPassTime = king.passTime;
    info.players = king.players;
  }
  // The player's own time is stored even for a mission without a record holder in this message.
  for (auto& ownTime : record.selfTimes) copyKings[ownTime.missionId].selfPassTime = ownTime.time;
  myRank = record.myRank;
  dispatch(playerInfo_copyKing);
}

void CopyInfoBase::setMission(int awardState, int attemptsLeft) {
  state = awardState;
  restNum = attemptsLeft;
  // Any dungeon other than the demon tower is announced with the expedition's event.
  dispatch(copyId == CopyId::DEMON ? playerInfo_demonRestTime : playerInfo_expeditionAwardState);
}

void CopyInfoBase::clear() {
  leftTime = totalTime = leftMonster = totalMonster = currentExp = totalExp = score = 0;
  itemCount = 0;
  itemList.clear();
}
