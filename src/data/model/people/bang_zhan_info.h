#pragma once
// The guild war between its battles: who has applied, and the ranking. The battle itself is copies/copy_bz_info.h.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/guild_war.h"

class BangZhanInfo : public EventDispatcher {
 public:
  int applicantNum = 0;  // guilds that have applied; bangzhan_applicantNum tells of a change
  int totalPage = 0;
  int victoryNum = 0, personScore = 0;           // of the own guild, and the player's own
  std::map<int, BangZhanClubInfo> rankInfoList;  // by rank, of the pages that have come

  void setApplicantNum(int count);
  void updateInfo(const ClubWarPersonRank& page);  // raises bangzhanRankInfo_update
  void clearAllData();
};

namespace models {
extern Model<BangZhanInfo> bangZhanInfo;
}
