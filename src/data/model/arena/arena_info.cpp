/*
 * Keeps the player's standing in each arena, the opponents on offer and the table of daily awards.
 * One class serves both arenas, told apart by type, and arenaOf() picks the instance. update()
 * takes over a server message, while addAttempt() raises the attempts between messages. Both pass
 * through setTimes(), which dispatches only if the number changes.
 */
#include "data/model/arena/arena_info.h"

#include <utility>

#include "core/events/arena.h"
#include "core/texts.h"
#include "data/static/arena/arena_template.h"
#include "data/static/goods/category_type.h"

Model<ArenaOfKind<ArenaKind::honour>> models::arenaInfo;
Model<ArenaOfKind<ArenaKind::prestige>> models::arena1Info;

ArenaInfo& models::arenaOf(ArenaKind::Kind kind) {
  if (kind == ArenaKind::prestige) return *arena1Info;
  return *arenaInfo;
}

void ArenaInfo::update(const ArenaInfoRecord& message) {
  // These fields are stored before the first dispatch, so a listener of arenaInfo_canAward already
  // reads the new rank and cooldown. The attempts and todayCount still have their old values at
  // that point.
  rank = message.rank;
  awardRank = message.awardRank;
  cdTime = message.cdTime;
  activeTimes = message.activeTimes;
  activeFightValue = message.activeFightValue;
  if (canGainAward != message.canGainAward) {
    canGainAward = message.canGainAward;
    dispatch(GlobalEventType::arenaInfo_canAward);
  }
  setTimes(message.times);
  if (todayCount != message.todayCount) {
    todayCount = message.todayCount;
    dispatch(GlobalEventType::arenaInfo_countUpdate);
  }
  dispatch(GlobalEventType::arenaInfo_update);
}

void ArenaInfo::setTimes(int attempts) {
  if (times == attempts) return;
  times = attempts;
  dispatch(GlobalEventType::arenaInfo_max);
}

void ArenaInfo::addAttempt(ServerTime nextAttemptAt) {
  // With all attempts available nothing changes, not even the cooldown.
  if (times >= MAX_ATTEMPTS) return;
  // Set before setTimes(), whose event may make listeners read the new end of the cooldown.
  cdTime = nextAttemptAt;
  setTimes(times + 1);
}

static void makeUpOpponent(FigurePlayerInfo& player, int rank, ArenaKind::Kind kind) {
  constexpr int CAREERS = 6, GOD_WEAPON = 4;
  auto bracket = allTemplates::arenaRankTemplateList->getFightByValue(rank, kind);
  player.combat = bracket.fight;
  player.level = bracket.level;
  player.serverId = -1;
  player.nick = texts("ArenaRankItemInfo.text1");
  // The career follows from the rank, so a rank keeps the same career on each refresh: rank 6
  // gives career 1, rank 11 gives career 6. A negative rank counts as 0, because -1 % 6 + 1 would
  // give career 0.
  player.setCareer(Career{std::max(0, rank) % CAREERS + 1});
  player.characterInfo->setStyleBin(CharacterInfo::god, GOD_WEAPON);
}

void ArenaInfo::setRankData(const ArenaRank& message) {
  rankData.clear();
  for (auto& entry : message.entries) {
    auto& player = *rankData.emplace_back(ArenaRankItemInfo{entry.rank, entry.totalHp}).playerInfo;
    if (!entry.isPlayer) {
      makeUpOpponent(player, entry.rank, type);
      continue;
    }
    player.userId = entry.userId;
    player.level = entry.level;
    player.serverId = entry.serverId;
    player.combat = entry.combat;
    player.nick = entry.nick;
    player.setCareer(entry.career);
    player.setPlayerStyleBin(entry.look, false);
  }
  dispatch(GlobalEventType::arenaInfo_rankUpdate);
}

void ArenaInfo::clearAllData() {
  rank = awardRank = times = activeTimes = activeFightValue = todayCount = 0;
  cdTime = {};
  canGainAward = false;
  rankData.clear();
}

int ArenaInfo::awardRow(ArenaKind::Kind kind, int playerRank) {
  int row = 0;
  // The row is the number of first ranks that the player's rank has reached. Rank 50 passes 1, 2
  // and 11 and gets row 3; rank 400 gets row 5 in the honour arena but row 4 in the prestige
  // arena. Rank 0 passes none.
  for (int firstRank : {1, 2, 11, 101, kind == ArenaKind::prestige ? 501 : 301})
    if (playerRank >= firstRank) ++row;
  return row;
}

std::vector<GoodsEntry> ArenaInfo::awards(ArenaKind::Kind kind, int row, int level) {
  constexpr struct {
    int honour, expPerLevel, copper, gifts;
  } ROWS[AWARD_ROW_COUNT] = {
      {1500, 40000, 150000, 5}, {1000, 34000, 100000, 4}, {800, 28000, 80000, 3}, {600, 22000, 60000, 2}, {500, 16000, 50000, 1}};
  // Row 0 from awardRow() ends here with an empty list; it would otherwise index ROWS at -1.
  if (row < 1 || row > AWARD_ROW_COUNT) return {};
  auto& award = ROWS[row - 1];
  bool isPrestige = kind == ArenaKind::prestige;
  // Only the experience grows with the level: row 2 at level 50 gives 34000 * 50 = 1700000.
  std::vector<GoodsEntry> goods{{isPrestige ? CategoryType::featItem : CategoryType::honourItem, award.honour},
                                {CategoryType::expItem, award.expPerLevel * level},
                                {CategoryType::copperItem, award.copper},
                                {GIFT, award.gifts}};
  if (row == 1) goods.push_back({isPrestige ? PRESTIGE_CHEST : HONOUR_CHEST, 1});
  return goods;
}
