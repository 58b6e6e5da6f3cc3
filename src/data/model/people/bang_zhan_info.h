#pragma once
// What players see of the guild war outside its battles: applications and the ranking of guilds. CopyBZInfo holds the battle.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/guild_war.h"

class BangZhanInfo : public EventDispatcher {
 public:
  int applicantNum = 0;  // number of guilds that have applied
  int totalPage = 0;
  int victoryNum = 0;                            // this week's victories of the player's guild
  int personScore = 0;                           // the player's own score
  std::map<int, BangZhanClubInfo> rankInfoList;  // by rank; contains the pages that have arrived

  void setApplicantNum(int count);                  // dispatches the event bangzhan_applicantNum
  void updateInfo(const GuildWarPersonRank& page);  // dispatches the event bangzhanRankInfo_update
  void clearAllData();
};

namespace models {
extern Model<BangZhanInfo> bangZhanInfo;
}
