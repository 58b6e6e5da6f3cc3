#pragma once
// How the battle of the guild war stands. Its events go over the bus.
#include "data/model/copies/copy_info_base.h"
#include "data/model/model.h"
#include "protocol/guild_war.h"

class CopyBZInfo : public CopyInfoBase {
 public:
  int64_t stoneClubId = 0;  // the guild that holds the stone; 0: none
  int selfRank = 0, selfScore = 0;
  int selfMonsterId = 0;                                // the guard that the own guild holds; 0: none
  std::map<int, BangZhanClubRankInfo> clubRankInfos;    // by rank
  std::vector<BangZhanPlayerRankInfo> playerRankInfos;  // the best first

  CopyBZInfo();
  void initData(const ClubWarInfo& message);        // raises bangzhan_info
  void initClubsInfo(const ClubWarClubs& message);  // bangzhan_club
  void initRank(const ClubWarRank& message);        // bangzhan_rank
  std::string ownerOf(int monsterId) const;         // the name of the guild that holds this guard; empty: none

  void entered() override { clearAllData(); }
  void clear() override;  // the holder of the stone stays: the result may come later
  void clearAllData();
};

namespace models {
extern Model<CopyBZInfo> copyBZInfo;
}
