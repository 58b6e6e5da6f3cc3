#include "sandbox/arena/ladders.h"

#include "data/model/arena/arena_info.h"
#include "data/static/arena/arena_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/text.h"
#include "sandbox/bots/bots.h"
#include "sandbox/daily/double_rewards.h"
#include "sandbox/gifts.h"
#include "sandbox/map/sight.h"
#include "sandbox/ranks/leaderboards.h"

namespace sandbox {

static constexpr int ARENA_KINDS[] = {ArenaKind::honour, ArenaKind::prestige};

static int arenaLevel(int kind) { return kind == ArenaKind::honour ? NewModuleLevelConfig::warLevel : NewModuleLevelConfig::zhanXianLevel; }

Ladders::Ladders(World& theWorld) : Topic(theWorld) {
  auto answer = [this](int type, void (Ladders::*act)(Player&, int)) {
    on<ArenaRequest>(type, [this, act](Player& player, auto& request) {
      if (!admits(player, request.kind)) return;
      if (act) (this->*act)(player, request.kind);
      showInfo(player, request.kind);
    });
  };
  answer(MessageType::ARENA_INFO, nullptr);
  answer(MessageType::ARENA_ACTIVE, &Ladders::buyPower);
  answer(MessageType::ARENA_SPEED, &Ladders::buyTry);
  answer(MessageType::ARENA_ADD_TIME, &Ladders::buyTry);
  answer(MessageType::ARENA_AWARD, &Ladders::claim);
  world.topic<Leaderboards>().arenaPlace = [this](const Hero& hero) {
    int place = placeOf(ArenaKind::honour, hero.id);
    return place <= ArenaInfo::LAST_RANK ? place : 0;
  };
  on(MessageType::ARENA_FIGHT, &Ladders::fight);
  on<ArenaRankRequest>(MessageType::ARENA_RANK, [this](Player& player, auto& request) {
    if (admits(player, request.kind)) showOpponents(player, request.kind);
  });
}

bool Ladders::admits(Player& player, int kind) {
  if (kind != ArenaKind::honour && kind != ArenaKind::prestige) return world.complain(player, "names an arena that there is not"), false;
  return player.level >= arenaLevel(kind) || (world.refuse(player, filled("%s级后才能参加", arenaLevel(kind))), false);
}

// At first, bots hold some of the ranks. The strongest bots are close together at the top.
const std::map<int, int64_t>& Ladders::ladder(int kind) {
  if (!holders_.read().byKind.contains(kind)) {
    auto& places = holders_->byKind[kind];
    auto& bots = world.bots.roster();
    for (int i = 1; i <= std::ssize(bots); ++i)
      if (auto& hero = bots[bots.size() - static_cast<size_t>(i)]; hero.level >= arenaLevel(kind)) places[i * i * 3 - 2] = hero.id;
  }
  return holders_.read().byKind.at(kind);
}

int Ladders::placeOf(int kind, int64_t heroId) {
  for (auto [place, holder] : ladder(kind))
    if (holder == heroId) return place;
  return ArenaInfo::LAST_RANK + 1;
}

Ladders::Standing& Ladders::standing(int64_t heroId, int kind) {
  auto& his = standings_[heroId].byKind[kind];
  for (; his.used > 0 && world.seconds() >= his.nextTryAt; --his.used) his.nextTryAt += ArenaInfo::NEXT_TRY_AFTER;
  return his;
}

int Ladders::bonusOf(const Player& player, int kind) { return player.powers.combat() / 20 * today_[player.id][kind].bought; }

void Ladders::dayBegins() {
  constexpr int MOST_LETTERS = 7;  // awards mailed in a row to a hero who neither fights in an arena nor claims an award
  for (int kind : ARENA_KINDS)
    for (auto [place, heroId] : ladder(kind)) {
      auto* hero = heroId < FIRST_BOT ? world.hero(heroId) : nullptr;
      if (!hero) continue;
      auto& his = standing(heroId, kind);
      if (his.awardWaits && his.letters < MOST_LETTERS) ++his.letters, mailUnfetched(world, heroId, "排名奖励", awardOf(*hero, kind));
      his.awardRank = place, his.awardWaits = true;
    }
}

void Ladders::equipForTrial(Player& player) {
  auto& his = standing(player.id, ArenaKind::honour);
  his.awardRank = ArenaInfo::LAST_RANK;
  his.awardWaits = true;
}

void Ladders::newDay(Player& player) {
  for (int kind : ARENA_KINDS)
    if (player.level >= arenaLevel(kind)) showInfo(player, kind);
}

void Ladders::levelled(Player& player, int before) {
  for (int kind : ARENA_KINDS)
    if (before < arenaLevel(kind) && player.level >= arenaLevel(kind)) showInfo(player, kind);
}

Use Ladders::use(Player& player, const GoodsTemplateInfo& goods, int count) {
  constexpr int STONE = 101001;
  static const std::map<int, Goods> CONTENTS{{ArenaInfo::GIFT, {{STONE, 3}, copper(5000)}},
                                             {ArenaInfo::HONOUR_CHEST, {honour(1000)}},
                                             {ArenaInfo::PRESTIGE_CHEST, {prestige(1000)}}};
  auto found = CONTENTS.find(goods.templateId);
  if (found == CONTENTS.end()) return Use::notMine;
  world.give(player, times(found->second, count));
  return Use::used;
}

void Ladders::showInfo(Player& player, int kind) {
  auto& his = standing(player.id, kind);
  auto& today = today_[player.id][kind];
  player.send(MessageType::ARENA_INFO,
              ArenaInfoRecord{kind, placeOf(kind, player.id), his.awardWaits, his.awardRank, ArenaInfo::MOST_TRIES - his.used,
                              his.used ? his.nextTryAt : 0, today.bought, bonusOf(player, kind), today.fights});
}

ArenaRank::Entry Ladders::entryAt(int kind, int place) {
  auto found = ladder(kind).find(place);
  auto* hero = found == ladder(kind).end() ? nullptr : world.hero(found->second);
  if (!hero) return {.rank = place, .combat = allTemplates::arenaRankTemplateList->getFightByValue(place, kind).fight};
  Powers powers = world.powers(*hero);
  return {1, place, hero->id, hero->level, hero->server, powers.maxHP, powers.combat(), hero->career, hero->name, world.sight.look(*hero)};
}

// Offers four opponents. A player on rank 1000, for example, gets one from each quarter of the ranks 500 to 999. Near the top, opponents
// have the neighbouring ranks. Ranks that a hero holds are preferred; for ranks without a hero, the opponent is made up.
void Ladders::showOpponents(Player& player, int kind) {
  constexpr int OPPONENTS = 4;
  int own = placeOf(kind, player.id), step = std::max(1, own / (2 * OPPONENTS));
  ArenaRank message{kind};
  for (int from = std::max(1, own - OPPONENTS * step); std::ssize(message.entries) < OPPONENTS; from += step) {
    if (from == own) continue;
    int place = world.chance(from, from + step - 1);
    auto held = ladder(kind).lower_bound(place);
    message.entries.push_back(entryAt(kind, held != ladder(kind).end() && held->first < from + step ? held->first : place));
  }
  player.send(MessageType::ARENA_RANK, message);
}

void Ladders::fight(Player& player, const ArenaFightRequest& request) {
  constexpr int HONOUR = 50, EXP_FOR_A_LEVEL = 500;  // doubled for a win
  int kind = request.kind;
  if (!admits(player, kind)) return;
  auto& his = standing(player.id, kind);
  auto opponent = entryAt(kind, request.rank);
  bool there =
      request.rank >= 1 && request.rank <= ArenaInfo::LAST_RANK && opponent.userId == request.userId && opponent.userId != player.id;
  if (!there || his.used >= ArenaInfo::MOST_TRIES) {
    world.refuse(player, there ? "挑战次数已用完" : "对手的排名已经变了");
    return showInfo(player, kind), showOpponents(player, kind);
  }
  if (his.used++ == 0) his.nextTryAt = world.seconds() + ArenaInfo::NEXT_TRY_AFTER;
  his.letters = 0;
  ++today_[player.id][kind].fights;
  bool won = int64_t{player.powers.combat() + bonusOf(player, kind)} * world.chance(90, 110) >= int64_t{opponent.combat} * 100;
  int times = won ? 2 : 1;
  ArenaFight result{won ? ArenaFightRecord::won : ArenaFightRecord::lost, request.rank, EXP_FOR_A_LEVEL * player.level * times,
                    HONOUR * times};
  if (won) climb(player, kind, request.rank), world.did(player, {Deed::arenaWon, 1, kind});
  player.send(MessageType::ARENA_FIGHT, ArenaFightRecord{kind, result});
  world.did(player, {MessageType::ARENA_FIGHT, 1, kind});
  int points = result.honour * weekendFactor(world);
  world.give(player, {experience(result.exp), kind == ArenaKind::honour ? honour(points) : prestige(points)});
}

void Ladders::climb(const Player& player, int kind, int place) {
  int own = placeOf(kind, player.id);
  if (place >= own) return;
  auto& places = holders_->byKind[kind];
  places.erase(own);
  int64_t beatenId = std::exchange(places[place], player.id);
  if (beatenId && own <= ArenaInfo::LAST_RANK) places[own] = beatenId;
  if (auto* beaten = world.player(beatenId); beaten && beaten->session) showInfo(*beaten, kind);
}

void Ladders::buyPower(Player& player, int kind) {
  int& bought = today_[player.id][kind].bought;
  bool done = bought < ArenaInfo::ACTIVE_MAX && world.pay(player, {gold(ArenaInfo::ACTIVE_COST)});
  done ? void(++bought) : world.refuse(player);
  player.send(MessageType::ARENA_ACTIVE, ArenaActive{kind, done ? 0 : 1});
}

void Ladders::buyTry(Player& player, int kind) {
  auto& his = standing(player.id, kind);
  if (his.used == 0) world.refuse(player, "挑战次数已满");
  else if (world.pay(player, {gold(ArenaInfo::ADD_TIME_COST)})) --his.used;
}

Goods Ladders::awardOf(const Hero& hero, int kind) {
  return ArenaInfo::awards(kind, ArenaInfo::awardRow(kind, standing(hero.id, kind).awardRank), hero.level);
}

void Ladders::claim(Player& player, int kind) {
  auto& his = standing(player.id, kind);
  if (!std::exchange(his.awardWaits, false)) return world.refuse(player, "没有可领取的排名奖励");
  his.letters = 0;
  world.give(player, awardOf(player.hero, kind));
  world.tip(player, "排名奖励领取成功");
}

template class Listed<Ladders>;

}  // namespace sandbox
