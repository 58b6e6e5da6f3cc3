#pragma once
// The own guild.
#include <string>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"

struct LeagueFacts {
  int64_t id = 0;  // 0: the player has no guild
  std::string name, masterName;
  int level = 0, member = 0, rank = 0;
  int64_t totalFight = 0;
  int myGongxian = 0;                 // the own contribution, which its shop takes; league_myInfo tells of a change
  std::vector<int64_t> hasApplyList;  // the guilds that were asked to take the player
};

class LeagueInfo : public LeagueFacts, public EventDispatcher {
 public:
  void clearAllData() { static_cast<LeagueFacts&>(*this) = {}; }
};

namespace models {
extern Model<LeagueInfo> leagueInfo;
}

namespace CommonMessageAdder {
void leagueApply(int64_t guildId);
}
