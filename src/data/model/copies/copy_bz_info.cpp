/*
 * Stores the messages of the guild war battle and announces each on the bus. The object registers
 * itself with copyInfo, which then calls entered() and clear() on it: entering resets the battle
 * data, while leaving drops the rankings and the base counters.
 */
#include "data/model/copies/copy_bz_info.h"

#include <algorithm>

#include "core/events/guild_war.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_id.h"

Model<CopyBZInfo> models::copyBZInfo;

CopyBZInfo::CopyBZInfo() { models::copyInfo->add(CopyId::BANGZHAN, *this); }

void CopyBZInfo::initData(const GuildWarInfo& message) {
  stoneClubId = message.stoneClubId;
  selfRank = message.selfRank;
  selfScore = message.selfScore;
  bus().dispatch(GlobalEventType::bangzhan_info);
}

void CopyBZInfo::initClubsInfo(const GuildWarGuilds& message) {
  for (auto& club : message.clubs) {
    // A message replaces the entries of the ranks it contains; other ranks stay.
    clubRankInfos[club.rank] = club;
    if (club.clubId == selfInfo().uniteId) selfMonsterId = club.monster;
  }
  bus().dispatch(GlobalEventType::bangzhan_club);
}

void CopyBZInfo::initRank(const GuildWarRank& message) {
  playerRankInfos = message.players;
  // The sort is stable, so players of equal rank stay in the order of the message.
  std::ranges::stable_sort(playerRankInfos, {}, &BangZhanPlayerRankInfo::rank);
  bus().dispatch(GlobalEventType::bangzhan_rank);
}

std::string CopyBZInfo::ownerOf(int monsterId) const {
  std::string owner;
  // Goes through all ranks, so if several guilds had this monster, the one with the highest rank
  // number would be returned.
  for (auto& [rank, club] : clubRankInfos)
    if (club.monster == monsterId) owner = club.name;
  return owner;
}

void CopyBZInfo::clear() {
  CopyInfoBase::clear();
  clubRankInfos.clear();
  playerRankInfos.clear();
}

void CopyBZInfo::clearAllData() {
  stoneClubId = selfRank = selfScore = selfMonsterId = 0;
  clubRankInfos.clear();
  playerRankInfos.clear();
}
