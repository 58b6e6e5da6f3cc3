/*
 * Holds one entry per item from the static templates and fills it from server messages. initData()
 * has to run first: the other methods look items up and never add them. Requests are stored inside
 * the item that they ask for.
 */
#include "data/model/people/league_ware_house_info.h"

#include "data/static/people/league_template.h"
#include "engine/base/log.h"

void LeagueWareHouseInfo::initData() {
  list_.clear();
  for (auto& row : allTemplates::leagueWareHouseTemplateList->getTemplates())
    list_.push_back({{.itemId = row.templateId, .needWealth = row.club_wealth}});
}

LeagueWareHouseItemInfo* LeagueWareHouseInfo::getInfo(int itemId) { return findBy(list_, itemId, &LeagueWareHouseItemInfo::itemId); }

// Here and in addUser(), a missing item is no error if the list is empty: the window may have been closed before the answer arrived.
void LeagueWareHouseInfo::update(const GuildItemState& state) {
  // Assigns just the GuildItemState part, so the item's requests survive.
  if (auto* item = getInfo(state.itemId)) static_cast<GuildItemState&>(*item) = state;
  else if (!list_.empty()) logLine("#物品不存在 " + std::to_string(state.itemId));
}

void LeagueWareHouseInfo::clearRequests() {
  for (auto& item : list_) item.applyUsers.clear();
}

void LeagueWareHouseInfo::addUser(const LeagueWareHouseUserInfo& user) {
  if (auto* item = getInfo(user.itemId)) {
    // Searches all items, since the previous request may be for another one. It changes only the
    // request lists, so the item pointer stays valid.
    removeUser(user.userId);
    item->applyUsers.push_back(user);
  } else if (!list_.empty()) {
    logLine("#帮派仓库物品不存在 " + std::to_string(user.itemId));
  }
}

void LeagueWareHouseInfo::set(const GuildItemSetting& setting) {
  auto* item = getInfo(setting.itemId);
  if (!item) return;
  item->isAuto = setting.isAuto;
  item->needWealth = setting.needWealth;
}

std::optional<LeagueWareHouseUserInfo> LeagueWareHouseInfo::removeUser(int64_t userId) {
  for (auto& item : list_) {
    auto found = std::ranges::find(item.applyUsers, userId, &LeagueWareHouseUserInfo::userId);
    if (found == item.applyUsers.end()) continue;
    // Copied before the erase invalidates the iterator.
    auto user = *found;
    item.applyUsers.erase(found);
    return user;
  }
  return {};
}
