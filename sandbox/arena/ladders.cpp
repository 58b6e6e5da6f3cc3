/*
 * Runs two arenas, one for honour and one for prestige, where a fight is no match on a map but an
 * immediate comparison of combat values. A request is checked first, then the opponent on the
 * wanted rank is looked up and compared with what the client saw, and a win moves the ranks before
 * the rewards are paid. The ranks map each place to a hero id. Attempts and awards are kept per
 * hero and arena, apart from the day's fights and boosts. Awards depend on the rank held when the
 * day began, not on the current one.
 */
#include "sandbox/arena/ladders.h"

#include "data/static/arena/arena_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/text.h"
#include "sandbox/bots/bots.h"
#include "sandbox/daily/double_rewards.h"
#include "sandbox/gifts.h"
#include "sandbox/leaderboards/leaderboards.h"
#include "sandbox/map/sight.h"

namespace sandbox {

static constexpr ArenaKind::Kind ARENA_KINDS[] = {ArenaKind::honour, ArenaKind::prestige};

static int arenaLevel(ArenaKind::Kind kind) {
  return kind == ArenaKind::honour ? NewModuleLevelConfig::warLevel : NewModuleLevelConfig::zhanXianLevel;
}

Ladders::Ladders(World& theWorld) : Feature(theWorld) {
  // Wraps handlers that need only the arena's kind: check, act if there is a handler, then send
  // the new state. Handlers registered this way need not call showInfo themselves, not even after
  // a refusal.
  auto answer = [this](ClientMessage<ArenaRequest> type, void (Ladders::*handler)(Player&, ArenaKind::Kind)) {
    on(type, [this, handler](Player& player, auto& request) {
      if (!checkArena(player, request.kind)) return;
      if (handler) (this->*handler)(player, request.kind);
      showInfo(player, request.kind);
    });
  };
  answer(MessageType::ARENA_INFO, nullptr);
  answer(MessageType::ARENA_ACTIVE, &Ladders::buyBoost);
  answer(MessageType::ARENA_SPEED, &Ladders::buyTry);
  answer(MessageType::ARENA_ADD_TIME, &Ladders::buyTry);
  answer(MessageType::ARENA_AWARD, &Ladders::claimAward);
  world.feature<Leaderboards>().arenaPlace = [this](const Hero& hero) {
    int rank = rankOf(ArenaKind::honour, hero.id);
    // The leaderboards get 0 for a hero without a rank, not the out-of-range number that rankOf
    // returns.
    return rank <= ArenaInfo::LAST_RANK ? rank : 0;
  };
  on(MessageType::ARENA_FIGHT, &Ladders::fight);
  on(MessageType::ARENA_RANK, [this](Player& player, auto& request) {
    if (checkArena(player, request.kind)) showOpponents(player, request.kind);
  });
}

// The kind comes from the client, so this must run before it is used as a key: [] would create an
// entry for an arena that does not exist. The player has already been answered when this returns
// false.
bool Ladders::checkArena(Player& player, ArenaKind::Kind kind) {
  bool isArena = kind == ArenaKind::honour || kind == ArenaKind::prestige;
  if (!isArena) world.reportInvalidRequest(player, "names an arena that does not exist");
  else if (player.level < arenaLevel(kind)) world.refuse(player, formatText("%s级后才能参加", arenaLevel(kind)));
  else return true;
  return false;
}

// At first, bots hold some of the ranks. The strongest bots are close together at the top.
const std::map<int, int64_t>& Ladders::holdersOf(ArenaKind::Kind kind) {
  // The bots are placed once per arena, the first time anybody asks for its ranks.
  if (!holders_.read().byKind.contains(kind)) {
    auto& holders = holders_->byKind[kind];
    auto& bots = world.bots.roster();
    for (int i = 1; i <= std::ssize(bots); ++i) {
      // Walks the roster from its end, where the strongest bots are.
      auto& bot = bots[bots.size() - static_cast<size_t>(i)];
      // The ranks are 1, 10, 25, 46 and so on, with gaps that grow by 6 each time. A bot below the
      // arena's level leaves its rank free, because i moves on regardless.
      int rank = i * i * 3 - 2;
      if (bot.level >= arenaLevel(kind)) holders[rank] = bot.id;
    }
  }
  return holders_.read().byKind.at(kind);
}

// Searches all holders, as the map is ordered by rank. A hero without a rank gets LAST_RANK + 1,
// so callers can compare ranks without a special case.
int Ladders::rankOf(ArenaKind::Kind kind, int64_t heroId) {
  for (auto [rank, holderId] : holdersOf(kind))
    if (holderId == heroId) return rank;
  return ArenaInfo::LAST_RANK + 1;
}

// Creates the standing if there is none and lets attempts recover first, so tries.used is current.
Ladders::Standing& Ladders::standingOf(int64_t heroId, ArenaKind::Kind kind) {
  auto& standing = standings_[heroId].byKind[kind];
  standing.tries.recover(world.nowSeconds());
  return standing;
}

int Ladders::boostOf(const Player& player, ArenaKind::Kind kind) {
  // Each boost adds a twentieth of the player's own combat, rounded down: 1050 gives 52, and three
  // boosts give 156.
  int combatPerBoost = player.powers.combat() / 20;
  return combatPerBoost * today_[player.id][kind].boughtBoosts;
}

// Tells the players at once that an attempt has recovered, because their clients only guess when the next ones will.
void Ladders::onSecond() {
  for (auto* player : world.onlinePlayers())
    for (auto kind : ARENA_KINDS) {
      // Reads without standingOf, which would itself recover the attempt and hide the change, and
      // would create a standing for everyone online. The recovery happens inside showInfo.
      auto* standing = findIn(standings_.read(player->id).byKind, kind);
      if (standing && standing->tries.canRecover(world.nowSeconds())) showInfo(*player, kind);
    }
}

void Ladders::onDayBegins() {
  constexpr int MAX_MAILED_AWARDS = 7;  // in a row, to a hero who neither fights in an arena nor claims an award
  // Visits only heroes who hold a rank. Someone who has dropped out keeps an unclaimed award from
  // before.
  for (auto kind : ARENA_KINDS)
    for (auto [rank, heroId] : holdersOf(kind)) {
      // Bots hold ranks too, but get no awards.
      auto* hero = heroId < FIRST_BOT_ID ? world.hero(heroId) : nullptr;
      if (!hero) continue;
      auto& standing = standingOf(heroId, kind);
      // Yesterday's award is mailed before awardRank is overwritten, because awardOf reads it. The
      // count starts again with a fight or a claim, so only idle heroes reach the limit.
      if (standing.hasAward && standing.mailedAwards < MAX_MAILED_AWARDS) {
        ++standing.mailedAwards;
        mailUnclaimed(world, heroId, "排名奖励", awardOf(*hero, kind));
      }
      standing.awardRank = rank;
      standing.hasAward = true;
    }
}

void Ladders::equipForTrial(Player& player) {
  auto& standing = standingOf(player.id, ArenaKind::honour);
  standing.awardRank = ArenaInfo::LAST_RANK;
  standing.hasAward = true;
}

void Ladders::onNewDay(Player& player) {
  for (auto kind : ARENA_KINDS)
    if (player.level >= arenaLevel(kind)) showInfo(player, kind);
}

void Ladders::onLevelUp(Player& player, int previousLevel) {
  // Compares both levels, so a jump over several levels still opens every arena in between.
  for (auto kind : ARENA_KINDS)
    if (previousLevel < arenaLevel(kind) && player.level >= arenaLevel(kind)) showInfo(player, kind);
}

UseResult Ladders::useItem(Player& player, const GoodsTemplateInfo& goods, int count) {
  static const std::map<int, Goods> CONTENTS{{ArenaInfo::GIFT, {{STRENGTH_STONE_ID, 3}, copper(5000)}},
                                             {ArenaInfo::HONOUR_CHEST, {honour(1000)}},
                                             {ArenaInfo::PRESTIGE_CHEST, {prestige(1000)}}};
  auto* contents = findIn(CONTENTS, goods.templateId);
  if (!contents) return UseResult::notMine;
  world.give(player, times(*contents, count));
  return UseResult::used;
}

void Ladders::showInfo(Player& player, ArenaKind::Kind kind) {
  auto& standing = standingOf(player.id, kind);
  auto& today = today_[player.id][kind];
  player.send(MessageType::ARENA_INFO, {.kind = kind,
                                        .rank = rankOf(kind, player.id),
                                        .canGainAward = standing.hasAward,
                                        .awardRank = standing.awardRank,
                                        .times = ArenaInfo::MAX_ATTEMPTS - standing.tries.used,
                                        .cdTime = ServerTime{standing.tries.used ? standing.tries.nextAtSeconds : 0},
                                        .activeTimes = today.boughtBoosts,
                                        .activeFightValue = boostOf(player, kind),
                                        .todayCount = today.fights});
}

// If no hero holds the rank, the opponent is made up: only the rank and a combat value from the
// template are filled in.
ArenaRank::Entry Ladders::opponentAt(ArenaKind::Kind kind, int rank) {
  auto* hero = world.hero(valueAt(holdersOf(kind), rank));
  if (!hero) return {.rank = rank, .combat = allTemplates::arenaRankTemplateList->getFightByValue(rank, kind).fight};
  Powers powers = world.powers(*hero);
  return {.isPlayer = true,
          .rank = rank,
          .userId = hero->id,
          .level = hero->level,
          .serverId = hero->server,
          .totalHp = powers.maxHP,
          .combat = powers.combat(),
          .career = hero->career,
          .nick = hero->name,
          .look = world.sight.look(*hero)};
}

// Offers four opponents. A player on rank 1000, for example, gets one from each quarter of the ranks 500 to 999. Near the top, opponents
// have the neighbouring ranks. Ranks that a hero holds are preferred; for ranks without a hero, the opponent is made up.
void Ladders::showOpponents(Player& player, ArenaKind::Kind kind) {
  constexpr int OPPONENT_COUNT = ArenaRank::OPPONENT_COUNT;
  int ownRank = rankOf(kind, player.id);
  // An eighth of the rank, rounded down but at least 1: rank 1000 gives slices of 125 ranks,
  // beginning at 500.
  int step = std::max(1, ownRank / (2 * OPPONENT_COUNT));
  ArenaRank message{kind};
  // On rank 3 the slices are single ranks starting from 1. The player's own is skipped, which
  // leaves 1, 2, 4 and 5.
  for (int from = std::max(1, ownRank - OPPONENT_COUNT * step); std::ssize(message.entries) < OPPONENT_COUNT; from += step) {
    if (from == ownRank) continue;
    int rank = world.randomInt(from, from + step - 1);
    // Takes the first holder at or after the random rank, if still in this slice. In 500 to 624
    // with holders on 510 and 600, a draw of 540 leads to 600, while 610 finds nobody and yields a
    // made-up opponent on 610.
    auto holder = holdersOf(kind).lower_bound(rank);
    bool hasHolder = holder != holdersOf(kind).end() && holder->first < from + step;
    message.entries.push_back(opponentAt(kind, hasHolder ? holder->first : rank));
  }
  player.send(MessageType::ARENA_RANK, message);
}

bool Ladders::checkOpponent(Player& player, const ArenaFightRequest& request, const ArenaRank::Entry& opponent) {
  bool isRank = request.rank >= 1 && request.rank <= ArenaInfo::LAST_RANK;
  // The hero on the rank must still be the one the client showed, since ranks can change between
  // the list and the fight. Players cannot fight themselves either.
  bool isOpponent = isRank && opponent.userId == request.userId && opponent.userId != player.id;
  if (!isOpponent) world.refuse(player, "对手的排名已经变了");
  else if (standingOf(player.id, request.kind).tries.used >= ArenaInfo::MAX_ATTEMPTS) world.refuse(player, "挑战次数已用完");
  else return true;
  return false;
}

void Ladders::fight(Player& player, const ArenaFightRequest& request) {
  auto kind = request.kind;
  if (!checkArena(player, kind)) return;
  auto opponent = opponentAt(kind, request.rank);
  if (!checkOpponent(player, request, opponent)) {
    // Sends fresh data after a refusal, so the player can choose again from current ranks.
    showInfo(player, kind);
    return showOpponents(player, kind);
  }
  auto& standing = standingOf(player.id, kind);
  // The attempt is used whether the fight is won or lost.
  standing.tries.use(world.nowSeconds());
  // Fighting shows that the hero is active, so unclaimed awards are mailed again.
  standing.mailedAwards = 0;
  ++today_[player.id][kind].fights;
  int64_t combat = player.powers.combat() + boostOf(player, kind);
  int luckPercent = world.randomInt(90, 110);
  // Luck is a percentage, so the other side is multiplied by 100 to stay with whole numbers.
  // Against 1000, a combat of 950 wins with 106 (100700) and loses with 105 (99750). 64 bits keep
  // the products from overflowing.
  bool isWinner = combat * luckPercent >= int64_t{opponent.combat} * 100;
  if (isWinner) {
    takeRank(player, kind, request.rank);
    world.reportDeed(player, {Deed::arenaWon, 1, kind});
  }
  rewardFight(player, request, isWinner);
}

void Ladders::rewardFight(Player& player, const ArenaFightRequest& request, bool isWinner) {
  constexpr int HONOUR = 50, EXP_PER_LEVEL = 500;  // doubled for a win
  auto kind = request.kind;
  int factor = isWinner ? 2 : 1;
  ArenaFight result{.kind = kind,
                    .sign = isWinner ? ArenaFight::won : ArenaFight::lost,
                    .rank = request.rank,
                    .exp = EXP_PER_LEVEL * player.level * factor,
                    .honour = HONOUR * factor};
  player.send(MessageType::ARENA_FIGHT, result);
  world.reportDeed(player, {MessageType::ARENA_FIGHT, 1, kind});
  // The weekend factor raises honour or prestige, but not experience.
  int points = result.honour * weekendFactor(world);
  world.give(player, {experience(result.exp), kind == ArenaKind::honour ? honour(points) : prestige(points)});
}

// Puts a hero on this rank. Everybody from there to the next free rank falls by one.
static void moveDown(std::map<int, int64_t>& holders, int rank, int64_t heroId) {
  // Each step puts the carried hero down and picks up the one who was there. With A on 5, B on 6
  // and 7 free, placing X on 5 gives X, A, B. It stops at a free rank, and whoever is pushed past
  // the last rank drops out.
  for (; heroId && rank <= ArenaInfo::LAST_RANK; ++rank) heroId = std::exchange(holders[rank], heroId);
}

// The beaten hero gets the winner's previous rank. If the winner had none, the beaten hero falls by one.
void Ladders::takeRank(const Player& player, ArenaKind::Kind kind, int rank) {
  int previousRank = rankOf(kind, player.id);
  // Beating somebody on a lower rank changes no places.
  if (rank >= previousRank) return;
  auto& holders = holders_->byKind[kind];
  holders.erase(previousRank);
  // For a free rank, [] creates an entry with id 0, which means that the opponent was made up and
  // nobody has to move.
  int64_t beatenId = std::exchange(holders[rank], player.id);
  if (!beatenId) return;
  // A winner from 20 who beats the hero on 12 swaps places with them. Only a winner without a rank
  // sets off a chain of moves.
  if (previousRank <= ArenaInfo::LAST_RANK) holders[previousRank] = beatenId;
  else moveDown(holders, rank + 1, beatenId);
  // Comes last, because the report names the new rank of the beaten hero. Others who were moved
  // down are not told.
  if (beatenId < FIRST_BOT_ID) reportDefeat(beatenId, player.hero.name, kind);
}

void Ladders::reportDefeat(int64_t beatenId, const std::string& winnerName, ArenaKind::Kind kind) {
  int rank = rankOf(kind, beatenId);
  std::string rankText = rank <= ArenaInfo::LAST_RANK ? formatText("降到第%s名", rank) : "跌出了榜单";
  const char* arenaName = kind == ArenaKind::honour ? "荣誉竞技" : "声望竞技";
  world.showTipOrMail(beatenId, "竞技排名", formatText("%s在%s中胜了你，你%s", winnerName, arenaName, rankText));
  if (auto* beaten = world.player(beatenId)) showInfo(*beaten, kind);
}

void Ladders::buyBoost(Player& player, ArenaKind::Kind kind) {
  int& boughtBoosts = today_[player.id][kind].boughtBoosts;
  // The limit is checked first, so nobody pays for a boost beyond it.
  bool hasPaid = boughtBoosts < ArenaInfo::ACTIVE_MAX && world.pay(player, {gold(ArenaInfo::ACTIVE_COST)});
  if (hasPaid) ++boughtBoosts;
  else world.refuseSilently(player);
  player.send(MessageType::ARENA_ACTIVE, {kind, hasPaid ? ArenaActive::done : ArenaActive::refused});
}

void Ladders::buyTry(Player& player, ArenaKind::Kind kind) {
  auto& standing = standingOf(player.id, kind);
  // Nothing is charged if all attempts are there. If the payment fails, the number of attempts
  // stays as it is.
  if (standing.tries.used == 0) world.refuse(player, "挑战次数已满");
  else if (world.pay(player, {gold(ArenaInfo::ADD_TIME_COST)})) --standing.tries.used;
}

// Uses the rank stored when the day began, so later wins or defeats do not change an award that is
// waiting.
Goods Ladders::awardOf(const Hero& hero, ArenaKind::Kind kind) {
  return ArenaInfo::awards(kind, ArenaInfo::awardRow(kind, standingOf(hero.id, kind).awardRank), hero.level);
}

void Ladders::claimAward(Player& player, ArenaKind::Kind kind) {
  auto& standing = standingOf(player.id, kind);
  if (!standing.hasAward) return world.refuse(player, "没有可领取的排名奖励");
  // Cleared before the goods are given, so the award cannot be claimed twice. awardRank must stay,
  // because awardOf still needs it.
  standing.hasAward = false;
  standing.mailedAwards = 0;
  world.give(player, awardOf(player.hero, kind));
  world.showTip(player, "排名奖励领取成功");
}

void Features::addLadders(World& world) { world.feature<Ladders>(); }

}  // namespace sandbox
