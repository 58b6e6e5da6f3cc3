#pragma once
// The own standing in one of the two arenas, and the opponents that it offers.

#include "data/model/hero/player_info.h"
#include "data/model/model.h"
#include "data/static/hero/property_info.h"
#include "protocol/arena.h"

struct ArenaRankItemInfo {
  int rank = 0, totalHp = 0;
  Ref<FigurePlayerInfo> playerInfo = make<FigurePlayerInfo>();  // a made-up one has no id, and the server -1
};

class ArenaInfo : public EventDispatcher {
 public:
  static constexpr int MOST_TRIES = 5, LAST_RANK = 5000, AWARD_ROWS = 5;
  static constexpr int ACTIVE_COST = 20, ACTIVE_MAX = 10, ADD_TIME_COST = 5;
  static constexpr int GIFT = 160025, HONOUR_CHEST = 158044, PRESTIGE_CHEST = 158045;  // items
  static constexpr int NEXT_TRY_AFTER = 360;                                           // s

  const int type;  // an ArenaKind
  int rank = 0, awardRank = 0;
  bool canGainAward = false;
  int times = 0;                              // tries that are left
  int64_t cdTime = 0;                         // s, when the next one comes
  int activeTimes = 0, activeFightValue = 0;  // what was bought today, and the combat power that it adds here
  int todayCount = 0;
  std::vector<ArenaRankItemInfo> rankData;

  explicit ArenaInfo(int kind) : type(kind) {}
  void update(const ArenaInfoRecord& message);
  void setRankData(const ArenaRank& message);
  void addTry(int64_t nextAt);  // by the clock, ahead of the server's word
  void clearAllData();

  static int awardRow(int kind, int place);                             // from 1; 0: none
  static std::vector<GoodsEntry> awards(int kind, int row, int level);  // of a day

 private:
  void setTimes(int tries);
};

template <int KIND>
struct ArenaOfKind : ArenaInfo {
  ArenaOfKind() : ArenaInfo(KIND) {}
};

namespace models {
extern Model<ArenaOfKind<ArenaKind::honour>> arenaInfo;
extern Model<ArenaOfKind<ArenaKind::prestige>> arena1Info;
ArenaInfo& arenaOf(int kind);  // the honour arena for any other number than that of the prestige arena
}  // namespace models
