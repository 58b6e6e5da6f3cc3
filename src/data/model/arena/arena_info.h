#pragma once
// The player's own standing in one of the two arenas, and the opponents offered there.

#include "core/server_time.h"
#include "data/model/hero/player_info.h"
#include "data/model/model.h"
#include "data/static/hero/property_info.h"
#include "protocol/arena.h"

struct ArenaRankItemInfo {
  int rank = 0, totalHp = 0;
  // Where no player holds the rank, this is an opponent that the client makes up, with user id 0 and server id -1.
  Ref<FigurePlayerInfo> playerInfo = make<FigurePlayerInfo>();
};

class ArenaInfo : public EventDispatcher {
 public:
  static constexpr int MAX_ATTEMPTS = 5, LAST_RANK = 5000, AWARD_ROW_COUNT = 5;
  static constexpr int ACTIVE_COST = 20, ACTIVE_MAX = 10, ADD_TIME_COST = 5;
  static constexpr int GIFT = 160025, HONOUR_CHEST = 158044, PRESTIGE_CHEST = 158045;  // template ids
  static constexpr int ATTEMPT_RECOVERY_SECONDS = 360;

  const ArenaKind::Kind type;
  int rank = 0, awardRank = 0;
  bool canGainAward = false;
  int times = 0;             // attempts left
  ServerTime cdTime{};       // when the player gains another attempt
  int activeTimes = 0;       // power boosts bought today
  int activeFightValue = 0;  // combat power that they add in this arena
  int todayCount = 0;
  std::vector<ArenaRankItemInfo> rankData;

  explicit ArenaInfo(ArenaKind::Kind kind) : type(kind) {}
  void update(const ArenaInfoRecord& message);
  void setRankData(const ArenaRank& message);
  // Adds an attempt when the cooldown has ended, without waiting for the server's message.
  void addAttempt(ServerTime nextAttemptAt);
  void clearAllData();

  static int awardRow(ArenaKind::Kind kind, int playerRank);  // row of the awards() table for this rank; row 1 is the best, 0 = no award
  static std::vector<GoodsEntry> awards(ArenaKind::Kind kind, int row, int level);  // daily award of that row

 private:
  void setTimes(int attempts);
};

template <ArenaKind::Kind KIND>
struct ArenaOfKind : ArenaInfo {
  ArenaOfKind() : ArenaInfo(KIND) {}
};

namespace models {
extern Model<ArenaOfKind<ArenaKind::honour>> arenaInfo;
extern Model<ArenaOfKind<ArenaKind::prestige>> arena1Info;
ArenaInfo& arenaOf(ArenaKind::Kind kind);  // returns the honour arena for an unknown kind
}  // namespace models
