/*
 * Holds the local player's values and tells the rest of the client when they change. The setters
 * compare the new value with the stored one, store it and dispatch an event. Those for combat,
 * experience, honour and prestige first announce a gain, which they can only measure while the old
 * value is still there. A stored 0 means that no value is known yet, so clearAllData() makes the
 * next hero's first values arrive without announcements.
 */
#include "data/model/hero/self_player_info.h"

#include <algorithm>

#include "core/events/player.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/sdk_call.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/hero/career_type.h"
#include "engine/services/services.h"
#include "protocol/hero.h"

Model<SelfPlayerInfo> models::selfPlayerInfo;

using namespace GlobalEventType;

// A gain of 199 is stored and dispatched but gets no chat line; a gain of 200 gets one.
constexpr int64_t MIN_ANNOUNCED_EXP = 200;
constexpr int64_t MAX_EXP = int64_t{1} << 53;  // leaves room for calculations without overflow

// The level is stored before the goods and tasks are refreshed, because tasks work out their state
// from it. The event comes last, so its listeners see the refreshed tasks.
void SelfPlayerInfo::setLevel(int value) {
  if (level == value) return;
  bool isFirstLevel = level == 0;
  level = value;
  if (isFirstLevel) return;
  sdkBridge().call(SdkCall::sendData, {"levelChange", nick, std::to_string(level), std::to_string(moneyInfo.gold)});
  models::goodsInfoList->GoodsInfoResetEquipFight();
  for (auto& [id, task] : models::taskItemList->getTaskList()) task->updateState();  // because some tasks require a level
  dispatch(playerInfo_level);
}

void SelfPlayerInfo::updateCombat(int value) {
  if (combat == value) return;
  // Widened to 64 bits before the subtraction, since the difference of two ints can exceed int if
  // the old value is negative.
  if (combat != 0 && combat < value) notice().showCombatChange(combat, int64_t{value} - combat);
  combat = value;
  dispatch(playerInfo_combat);
}

void SelfPlayerInfo::updateExp(int64_t value) {
  value = std::clamp<int64_t>(value, 0, MAX_EXP);
  if (exp == value) return;
  // Must run before `exp` is overwritten. A loss gives a negative difference, which is below the
  // minimum and so stays silent.
  if (exp != 0 && value - exp >= MIN_ANNOUNCED_EXP) models::chatItemList->appendGain(value - exp, "SelfPlayerInfo.text2", "[0xF000D6]");
  exp = value;
  dispatch(playerInfo_exp);
}

void SelfPlayerInfo::updateHonour(int value) {
  if (honour != 0 && honour < value) models::chatItemList->appendGain(int64_t{value} - honour, "SelfPlayerInfo.text3");
  updateValue(honour, value, playerInfo_honour);
}

void SelfPlayerInfo::updatePrestige(int value) {
  if (prestige != 0 && prestige < value) models::chatItemList->appendGain(int64_t{value} - prestige, "SelfPlayerInfo.text4");
  updateValue(prestige, value, playerInfo_prestige);
}

// Takes the field by reference, so one method serves several counters. An unchanged value
// dispatches nothing.
void SelfPlayerInfo::updateValue(int& field, int value, EventType<> event) {
  if (field == value) return;
  field = value;
  dispatch(event);
}

void SelfPlayerInfo::updateQinmidu(int value) { updateValue(qinmidu, value, playerInfo_qinmiduUpdate); }
void SelfPlayerInfo::updateCharm(int value) { updateValue(charm, value, playerInfo_charmUpdate); }
void SelfPlayerInfo::updateRenqi(int value) { updateValue(renqi, value, playerInfo_renqiUpdate); }
void SelfPlayerInfo::updateWakeUpState(int value) { updateValue(wakeUpState, value, playerInfo_wakeUpStateUpdate); }

void SelfPlayerInfo::changeCharacter(int monsterId) {
  if (globalData.characterChangePath == monsterId) return;
  globalData.characterChangePath = monsterId;
  characterInfo->forceChange(monsterId);
}

void SelfPlayerInfo::clearAllData() {
  DetailPlayerInfo::clearAllData();
  moneyInfo.clearAllData();
  vipInfo.clearAllData();
  level = combat = renqi = honour = prestige = wakeUpState = 0;
  exp = 0;
  companionStages = {};
  // Also drops the stored callback, so an action begun by one hero cannot continue with the next.
  errand = {};
  outCopyTrigger.clear();
}

void SelfPlayerInfo::setSelfPlayer(const SelfRecord& self) {
  setDetailPlayer(self.detail);
  account = self.account;
  // Cuts after the first underscore: "ab_joe_x" becomes "joe_x". Without an underscore, find()
  // returns npos, npos + 1 wraps to 0, and the whole name is kept.
  shortAccount = account.substr(account.find('_') + 1);
  // Assigned directly instead of through updateExp(), so loading a hero neither dispatches the
  // event nor writes a chat line.
  exp = std::clamp<int64_t>(self.exp, 0, MAX_EXP);
  moneyInfo.updateMoney(self.money);
  baggageMaxCount = self.bagSize;
  pvpChangeDate = self.pvpChangeDate;
}

void SelfPlayerInfo::apply(const UpdateUserInfo& values) {
  maxHP = values.maxHP;
  // Needs the new maxHP, so that line must stay first.
  currentHP = std::min(values.currentHP, maxHP);
  attack = values.attack;
  defense = values.defense;
  proAttack = values.proAttack;
  proDefense = values.proDefense;
  abilitys = values.abilitys;
  hurt = values.hurt;
  inhurt = values.inhurt;
  sunder = values.sunder;
  criHurt = values.criHurt;
  killValue = values.killValue;
  // Follows the plain assignments, so listeners to the combat event already find the new
  // attributes.
  updateCombat(values.combat);
  sendPropertyHp();
}

bool isAwakened() { return CareerType::isAwakened(selfInfo().career); }

BaseCareer baseCareer() { return CareerType::getCareer(selfInfo().career); }

bool isForCareer(BaseCareer needed) { return CareerType::isForCareer(needed, selfInfo().career); }
