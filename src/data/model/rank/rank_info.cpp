#include "data/model/rank/rank_info.h"

#include "core/events/global.h"
#include "core/events/rank.h"

Model<RankInfo> models::rankInfo;

RankInfo::RankInfo() { bus().addEventListener(GlobalEventType::global_systemHour, &RankInfo::clearAllData, this); }

void RankInfo::initRankInfo(const RankInfoRecord& message) {
  if (message.kind < RankKind::level || message.kind > RankKind::club) return;
  Board& known = rankList_[message.kind];
  known.ownRank = message.ownRank;
  known.pages = message.pages;
  for (auto& told : message.entries)
    if (told.rank > 0) known.entries[told.rank] = told;
  dispatch(GlobalEventType::rankInfo_update, message.kind);
}

const RankInfo::Board* RankInfo::board(int kind) const {
  auto found = rankList_.find(kind);
  return found == rankList_.end() ? nullptr : &found->second;
}

const RankItemInfo* RankInfo::entry(int kind, int rank) const {
  auto* known = board(kind);
  return known && known->entries.contains(rank) ? &known->entries.at(rank) : nullptr;
}
