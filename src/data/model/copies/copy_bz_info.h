#pragma once
// State of the current guild war battle. Dispatches its events on the bus.
#include "data/model/copies/copy_info_base.h"
#include "data/model/model.h"
#include "protocol/guild_war.h"

class CopyBZInfo : public CopyInfoBase {
 public:
  int64_t stoneClubId = 0;  // id of the guild that holds the stone; 0 = none
  int selfRank = 0, selfScore = 0;
  int selfMonsterId = 0;                                // id of the guard monster on the side of the player's guild; 0 = none
  std::map<int, BangZhanClubRankInfo> clubRankInfos;    // by rank
  std::vector<BangZhanPlayerRankInfo> playerRankInfos;  // best player first

  CopyBZInfo();
  void initData(const GuildWarInfo& message);         // dispatches the event bangzhan_info
  void initClubsInfo(const GuildWarGuilds& message);  // dispatches the event bangzhan_club
  void initRank(const GuildWarRank& message);         // dispatches the event bangzhan_rank
  std::string ownerOf(int monsterId) const;           // name of the guild on whose side this guard monster is; "" = none

  void entered() override { clearAllData(); }
  void clear() override;  // keeps stoneClubId, because the result may arrive after the player has left
  void clearAllData();
};

namespace models {
extern Model<CopyBZInfo> copyBZInfo;
}
