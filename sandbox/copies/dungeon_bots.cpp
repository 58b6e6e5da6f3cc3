/*
 * Puts heroes into a dungeon zone as bots, and moves, fights and revives them. Each bot is an
 * ordinary player of the world plus an entry in bots_ under the same id, which holds its orders,
 * its walk and the time of its next action. step() first advances the walks, then lets each bot
 * whose time has come act or revive. Both act() and onPlayerDied() set that time anew.
 */
#include "sandbox/copies/dungeon_bots.h"

#include <cmath>
#include <numbers>

#include "data/static/hero/skill_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "sandbox/bots/bots.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "sandbox/still_in.h"
#include "sandbox/world.h"

namespace sandbox {

Player& DungeonBots::addBot(Zone& zone, const Hero& hero, Orders orders) {
  Hero botHero = hero;
  Powers powers = world.powers(botHero);
  world.bots.removeFromMap(botHero.id);
  // Checked after removeFromMap(): a bot that is still a player now is busy elsewhere, so a double
  // must come in its place.
  bool needsDouble = !botHero.isBot() || world.player(botHero.id);
  if (needsDouble) {
    ++lastDoubleNumber_;
    // The remainder drops the number of an earlier double, so a double can be doubled again. As
    // the third double, a hero whose id 57 is below the step gets 57 + 3 * DOUBLE_ID_STEP.
    botHero.id = botHero.id % DOUBLE_ID_STEP + lastDoubleNumber_ * DOUBLE_ID_STEP;
  }
  botHero.mapId = zone.mapId;
  botHero.isMounted = false;

  auto& player = world.addPlayer(std::move(botHero));
  player.powers = powers;
  player.hp = powers.maxHP;
  player.side = orders.side;
  player.zone = &zone;
  // The place found is written back into the orders, because revive() returns the bot there.
  orders.place = world.travel.findRoomNear(player, zone.ground->nearestFree(orders.place));
  player.place = orders.place;
  bots_[player.id] = {orders, {{player.place}, player.speed(), 0}, world.nowMs + orders.startDelayMs};
  world.sight.enterView(player);
  return player;
}

std::vector<Player*> DungeonBots::botsOn(const Zone& zone) {
  std::vector<Player*> bots;
  for (auto& [id, player] : zone.players)
    if (bots_.contains(id)) bots.push_back(player);
  return bots;
}

void DungeonBots::dismiss(Player& player) {
  // The entry goes first, while player.id can still be read.
  world.removeFrom(bots_, player.id);
  world.removePlayer(player);
}

void DungeonBots::dismissAll(const Zone& zone) {
  for (auto* player : botsOn(zone)) dismiss(*player);
}

void DungeonBots::step() {
  for (auto& [id, bot] : stillIn(bots_)) {
    auto& player = *world.player(id);
    // A path of one point or none means that the bot stands. Walks go on even when the checks
    // below stop the bot from acting, so a walk once begun reaches its end.
    if (player.path.size() > 1) {
      player.path = bot.walk.remainingPath(world.nowMs);
      world.travel.setPlace(player, bot.walk.placeAt(world.nowMs));
    }
    auto isHuman = [](auto& entry) { return entry.second->session != nullptr; };
    if (std::ranges::none_of(player.zone->players, isHuman)) continue;  // bots stand still while all human players are disconnected
    // With isFighting false, a bot neither follows a goal nor revives here; it moves only through
    // walkTo().
    if (!bot.orders.isFighting || world.nowMs < bot.actsAtMs) continue;
    if (player.isAlive()) act(player, bot);
    else revive(player, bot);
  }
}

void DungeonBots::onPlayerDied(Player& player, Fighter&) {
  auto* bot = findIn(bots_, player.id);
  if (!bot) return;
  int64_t revivalDelayMs = bot->orders.revivalDelayMs;
  // A delay of 8000 lets step() revive the bot eight seconds after its death. With 0, its time
  // never comes.
  bot->actsAtMs = revivalDelayMs ? world.nowMs + revivalDelayMs : NEVER;
}

// Returns nullptr if no enemy is alive. Monsters of side 0 are enemies of everybody, even of bots
// on side 0. Players on the same side are friends, which also keeps the bot from choosing itself.
Fighter* DungeonBots::findNearestEnemy(Player& player) {
  Fighter* nearest = nullptr;
  auto consider = [&](Fighter& enemy) {
    if (!enemy.isAlive()) return;
    if (!nearest || distance(player.place, enemy.place) < distance(player.place, nearest->place)) nearest = &enemy;
  };
  for (auto& [id, monster] : player.zone->monsters)
    if (monster.row->canBeAttack() && (monster.side == 0 || monster.side != player.side)) consider(monster);
  if (bots_.at(player.id).orders.attacksOnlyMonsters) return nearest;
  for (auto& [id, rival] : player.zone->players)
    if (rival->side != player.side && !rival->hasResult) consider(*rival);
  return nearest;
}

// Returns the nearest place at this distance from the enemy where the bot's name and guild cover those of no other hero.
MapPoint DungeonBots::findAttackPlace(const Player& player, const Fighter& enemy, double enemyDistance) {
  constexpr int NAME_WIDTH = 170, NAME_HEIGHT = 45;
  // Measured from the direction in which the bot stands, so the shortest way is tried first, then
  // both sides in turn. With the enemy at (500, 300), the bot at (700, 300) and a distance of 100,
  // the first candidate is (600, 300), and 90 degrees gives (500, 400).
  constexpr double ANGLES_DEGREES[] = {0, 45, -45, 90, -90, 135, -135, 180};
  auto isTaken = [&](MapPoint candidate) {
    return std::ranges::any_of(player.zone->players, [&](auto& entry) {
      auto& other = *entry.second;
      // A walking player counts where the walk will end, so two bots do not choose the same goal.
      MapPoint goal = other.path.empty() ? other.place : other.path.back();
      bool isNear = std::abs(goal.x - candidate.x) < NAME_WIDTH && std::abs(goal.y - candidate.y) < NAME_HEIGHT;
      return isNear && &other != &player && &other != &enemy;
    });
  };
  auto placeAt = [&, approach = std::atan2(player.place.y - enemy.place.y, player.place.x - enemy.place.x)](double degrees) {
    double angle = approach + degrees * std::numbers::pi / 180;
    return MapPoint{enemy.place.x + static_cast<int>(enemyDistance * std::cos(angle)),
                    enemy.place.y + static_cast<int>(enemyDistance * std::sin(angle))};
  };
  for (double degrees : ANGLES_DEGREES)
    if (MapPoint place = placeAt(degrees); player.zone->ground->isFree(place) && !isTaken(place)) return place;
  // Every place is blocked or taken. walkTo() still checks the ground before the bot moves.
  return placeAt(0);
}

void DungeonBots::act(Player& player, Bot& bot) {
  constexpr int64_t ATTACK_INTERVAL_MS = 1200, ACTION_INTERVAL_MS = 500;
  constexpr double MIN_ATTACK_DISTANCE = 100;
  auto* enemy = findNearestEnemy(player);
  auto* skill = Fight::basicAttackOf(player.hero.career);
  // Set before the early returns, so that a bot that walks or finds no enemy looks again after
  // half a second. Only a strike replaces this with the longer interval.
  bot.actsAtMs = world.nowMs + ACTION_INTERVAL_MS;
  if (bot.goal) return walkTo(player, *bot.goal);
  if (!enemy || !skill) return;
  double enemyDistance = distance(player.place, enemy->place);
  double attackDistance = std::max<double>(skill->distance, MIN_ATTACK_DISTANCE);
  // The bot goes closer than it must: with a reach of 200 it stops at about 140, so an enemy who
  // steps back a little stays within reach.
  if (enemyDistance > attackDistance) return walkTo(player, findAttackPlace(player, *enemy, attackDistance * 0.7));
  if (player.path.size() > 1) return;
  bot.actsAtMs = world.nowMs + ATTACK_INTERVAL_MS;
  world.fight.strike({player, *skill}, {enemy}, enemy->place);
}

void DungeonBots::revive(Player& player, const Bot& bot) {
  player.hp = player.powers.maxHP;
  player.state = RoleState::common;
  world.sendToViewers(player, MessageType::PLAYER_RELIVE, {player.id, bot.orders.place.x, bot.orders.place.y, player.hp});
  world.travel.setPlace(player, bot.orders.place);
}

// Bots do not search for paths: if the straight way is blocked, the bot first steps aside.
void DungeonBots::walkTo(Player& player, MapPoint place) {
  auto& walk = bots_.at(player.id).walk;
  auto& ground = *player.zone->ground;
  // If the step aside is blocked too, the bot stays with its earlier walk, and act() tries again
  // later with another random place.
  if (!ground.isLineFree(player.place, place)) place = world.randomPointNear(player.place, 120, 120);
  if (!ground.isFree(place) || !ground.isLineFree(player.place, place)) return;
  walk = {{player.place, place}, player.speed(), world.nowMs};
  player.path = walk.path;
  world.sendToViewers(player, MessageType::PLAYER_MOVE, {player.id, 0, player.path});
}

void Features::addDungeonBots(World& world) { world.feature<DungeonBots>(); }

}  // namespace sandbox
