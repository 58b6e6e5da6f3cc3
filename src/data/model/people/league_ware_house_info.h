#pragma once
// The stock of the guild's warehouse, and the members' requests. Each member can request only one item at a time.
#include <optional>
#include <vector>

#include "protocol/guild.h"

struct LeagueWareHouseItemInfo : GuildItemState {
  std::vector<LeagueWareHouseUserInfo> applyUsers = {};
};

class LeagueWareHouseInfo {
 public:
  void initData();  // lists every item that the warehouse can hold, without stock and requests
  void clear() { list_.clear(); }
  const std::vector<LeagueWareHouseItemInfo>& items() const { return list_; }
  LeagueWareHouseItemInfo* getInfo(int itemId);

  void update(const GuildItemState& state);
  void clearRequests();
  void set(const GuildItemSetting& setting);
  void addUser(const LeagueWareHouseUserInfo& user);                  // replaces the member's previous request
  std::optional<LeagueWareHouseUserInfo> removeUser(int64_t userId);  // returns the removed request; nullopt if there was none

 private:
  std::vector<LeagueWareHouseItemInfo> list_;
};
