/*
 * Gathers leaderboard pages by kind, so that screens can read them without a new request until the
 * hourly event drops them.
 */
#include "data/model/rank/rank_info.h"

#include "core/events/global.h"
#include "core/events/leaderboards.h"
#include "engine/base/find.h"

Model<RankInfo> models::rankInfo;

RankInfo::RankInfo() { bus().addEventListener(GlobalEventType::global_systemHour, &RankInfo::clearAllData, this); }

void RankInfo::initRankInfo(const RankInfoRecord& message) {
  // Checked first, because the lookup below would create a board for an unknown kind.
  if (message.kind < RankKind::level || message.kind > RankKind::club) return;
  Board& known = rankList_[message.kind];
  known.ownRank = message.ownRank;
  known.pages = message.pages;
  // Pages add up: ranks 11 to 20 join a stored 1 to 10.
  for (auto& entry : message.entries)
    if (entry.rank > 0) known.entries[entry.rank] = entry;
  dispatch(GlobalEventType::rankInfo_update, message.kind);
}

const RankInfo::Board* RankInfo::board(RankKind kind) const { return findIn(rankList_, kind); }

const RankItemInfo* RankInfo::entry(RankKind kind, int rank) const {
  auto* known = board(kind);
  return known ? findIn(known->entries, rank) : nullptr;
}
