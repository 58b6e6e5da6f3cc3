#pragma once
// What the own guild's warehouse holds, and who asks for it. A member asks for one item at a time.
#include <optional>
#include <vector>

#include "protocol/league.h"

struct LeagueWareHouseItemInfo : LeagueItemState {
  std::vector<LeagueWareHouseUserInfo> applyUsers = {};
};

class LeagueWareHouseInfo {
 public:
  void initData();  // every item of the table, with no stock and nobody asking
  void clear() { list_.clear(); }
  const std::vector<LeagueWareHouseItemInfo>& items() const { return list_; }
  LeagueWareHouseItemInfo* getInfo(int itemId);

  void update(const LeagueItemState& state);
  void forgetUsers();
  void set(const LeagueItemSetting& setting);
  void addUser(const LeagueWareHouseUserInfo& user);                  // in the place of what he asked for before
  std::optional<LeagueWareHouseUserInfo> removeUser(int64_t userId);  // none: he asked for nothing

 private:
  std::vector<LeagueWareHouseItemInfo> list_;
};
