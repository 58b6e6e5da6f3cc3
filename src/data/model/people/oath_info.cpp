/*
 * Holds the local player's oath and the garden shared with the sworn members. The two arrive in
 * separate updates, and each replaces what was stored before it announces the change. The queries
 * compute their answers from the stored lists at each call, so there is no derived state to keep
 * in step.
 */
#include "data/model/people/oath_info.h"

#include <algorithm>

#include "core/events/bonds.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/people/bond_templates.h"

Model<OathInfo> models::oathInfo;

void OathInfo::updateOathInfo(const OathState& state) {
  static_cast<OathState&>(*this) = state;
  oathLevel = std::max(oathLevel, 0);
  dispatch(GlobalEventType::playerInfo_oathUpdate);
  dispatch(GlobalEventType::playerInfo_oath);
}

void OathInfo::updateTheOtherPersonInfo(const TaoYuanRecord& garden) {
  playerInfoList = garden.members;
  // Seats count from 1, so an entry with seat 0 or 4 is dropped before the queries can see it.
  std::erase_if(playerInfoList, [](auto& member) { return member.seat < 1 || member.seat > SEATS; });
  valueList = garden.pickedFruits;
  dispatch(GlobalEventType::taoYuanInfoUpdate);
}

// Dispatches no event, unlike the updates.
void OathInfo::clearAllData() {
  static_cast<OathState&>(*this) = {};
  playerInfoList.clear();
  valueList.clear();
}

std::vector<int64_t> OathInfo::getOtherUserId(std::optional<int> online) const {
  std::vector<int64_t> ids;
  for (auto& member : playerInfoList)
    if (!isSelf(member.userId) && (!online || member.online == *online)) ids.push_back(member.userId);
  return ids;
}

std::vector<std::string> OathInfo::getOtherTwoName() const {
  std::vector<std::string> nicks;
  for (auto& member : playerInfoList)
    if (member.nick != selfInfo().nick) nicks.push_back(member.nick);
  return nicks;
}

int64_t OathInfo::growth() const {
  int64_t sum = 0;
  for (auto& member : playerInfoList) sum += member.contribution;
  return std::max<int64_t>(sum, 0);
}

bool OathInfo::isTaken(int fruit) const { return contains(valueList, fruit); }

bool OathInfo::isCanGetAward(int fruit) const {
  // A fruit can be claimed once its number does not exceed the count of ripe fruits: with 3 ripe,
  // fruit 3 qualifies and fruit 4 does not.
  return !isTaken(fruit) && fruit <= allTemplates::taoYuanTemplateList->ripeFruits(growth());
}
