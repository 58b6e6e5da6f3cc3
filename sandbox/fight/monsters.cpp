#include "sandbox/fight/monsters.h"

#include <numbers>

#include "data/static/hero/experience_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "sandbox/bag/bag.h"
#include "sandbox/character/growth.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/sight.h"
#include "sandbox/still_in.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int MONSTERS_PER_PACK = 4;  // at each place; a boss is alone
constexpr int WALKING_SPEED = 60;     // 180 px/s
// Distances in px.
constexpr int PACK_RADIUS = 110;                                              // the middle of a pack stays free for players
constexpr int WANDER_RANGE = 50, HUNT_RANGE = 700, MAX_RECOVERY_RANGE = 150;  // from a monster's home
constexpr int PACK_HELP_RANGE = 300;                                          // monsters of the same kind come to help
constexpr int ATTACK_RANGE = 90, BOSS_EXTRA_RANGE = 35;
constexpr int MIN_PLAYER_DISTANCE = 40, MIN_MONSTER_DISTANCE = 45;
constexpr int64_t ATTACK_INTERVAL_MS = 1800, ATTACK_DURATION_MS = 400;
// Random, so that the monsters of a pack do not all attack at the same moment.
constexpr int MIN_FIRST_ATTACK_DELAY_MS = 450, MAX_FIRST_ATTACK_DELAY_MS = 1350;
constexpr int MIN_WANDER_INTERVAL_MS = 4000, MAX_WANDER_INTERVAL_MS = 12000;
constexpr int64_t RESPAWN_DELAY_MS = 6000, BOSS_RESPAWN_DELAY_MS = 30000;
constexpr int64_t HUNT_TIMEOUT_MS = 7000;     // until a monster gives up a player who does not attack
constexpr int64_t TARGET_CHANGE_MS = 3000;    // before that, the monster already turns to any other player who attacks it
constexpr int64_t RECOVERY_DELAY_MS = 60000;  // long enough for a player who has died to revive after 30 s and walk back
// On ordinary maps, a kill restores 1/12 of the health that the player lacks; elsewhere, 1/12 of the player's maximum health.
constexpr int KILLS_PER_FULL_HEALTH = 12;

Monster& Monsters::spawn(Zone& zone, const MonsterTemplateInfo& row, MapPoint home) {
  ++lastId_;
  auto& monster = zone.monsters[lastId_];
  monster.kind = SceneObjType::monster;
  monster.id = lastId_;
  monster.row = &row;
  monster.level = row.level;
  monster.zone = &zone;
  monster.home = zone.ground->nearestFree(home);
  monster.place = monster.home;
  monster.walk = {{monster.home}, WALKING_SPEED, 0};
  monster.hp = std::max(1, row.totalHp);
  monster.powers = {monster.hp, 14 + (row.isBoss ? 10 : 5) * row.level, 3 * row.level};
  return monster;
}

void Monsters::remove(Zone& zone, int monsterId) {
  auto* monster = findIn(zone.monsters, monsterId);
  if (!monster) return;
  monster->isRemoved = true;
  world.removeFrom(zone.monsters, monsterId);
  if (!monster->isAlive()) return;
  for (auto& [id, player] : zone.players)  // also tells players who saw the monster before it moved on
    if (player->isOnMap) player->send(MessageType::MAP_REMOVE_MONSTER, {monsterId});
}

void Monsters::holdStill(Monster& monster, int64_t ms) {
  heldUntilMs_[monster.id] = world.nowMs + ms;
  stopWalking(monster);
}

static MapPoint homeInPack(Point middle, int index) {
  double angle = 2 * std::numbers::pi * (index + 0.5) / MONSTERS_PER_PACK;
  return {static_cast<int>(middle.x + PACK_RADIUS * std::cos(angle) * 1.2), static_cast<int>(middle.y + PACK_RADIUS * std::sin(angle))};
}

static MapPoint homeOfBoss(Point middle) { return {static_cast<int>(middle.x + PACK_RADIUS * 1.2), static_cast<int>(middle.y)}; }

void Monsters::onMapCreated(Zone& zone) {
  for (auto& row : allTemplates::monsterTemplateList->getTemplates()) {
    if (row.sceneId != zone.mapId) continue;
    for (auto place : row.places) {
      if (row.isBoss) spawn(zone, row, homeOfBoss(place));
      else
        for (int i = 0; i < MONSTERS_PER_PACK; ++i) spawn(zone, row, homeInPack(place, i));
    }
  }
}

bool Monsters::walkTo(Zone& zone, Monster& monster, MapPoint place) {
  if (!zone.ground->isFree(place) || !zone.ground->isLineFree(monster.place, place)) return false;
  if (place == monster.place) {
    stopWalking(monster);
    return true;
  }
  monster.walk = {{monster.place, place}, WALKING_SPEED, world.nowMs};
  world.sendToViewers(monster, MessageType::MAP_MONSTER_MOVE,
                      {static_cast<int>(monster.id), monster.place, WALKING_SPEED, {monster.walk.path, false}});
  return true;
}

double Monsters::strengthAgainst(const Monster& boss, const Player& hero, int suitablePower) {
  constexpr double STORY_POWER_PER_LEVEL = 215;
  constexpr int LEVELS_ABOVE_BOSS = 10;  // from here on, the hero meets the boss as it is
  if (hero.level >= boss.level + LEVELS_ABOVE_BOSS) return 1;
  int level = std::max(hero.level, boss.level);  // a hero who comes early needs the same power as one who comes in time
  return std::clamp(hero.powers.combat() / std::max<double>(STORY_POWER_PER_LEVEL * level, suitablePower), 1.0, 2.0);
}

void Monsters::stopWalking(Monster& monster) {
  if (monster.walk.isOver(world.nowMs)) return;
  monster.walk = {{monster.place}, WALKING_SPEED, world.nowMs};
  world.sendToViewers(monster, MessageType::MAP_MONSTER_MOVE, {static_cast<int>(monster.id), monster.place, WALKING_SPEED, {}});
}

void Monsters::respawn(Monster& monster) {
  monster.hp = monster.powers.maxHP;
  monster.attackerIds.clear();
  monster.state = RoleState::common;
  monster.place = monster.home;
  monster.walk = {{monster.home}, WALKING_SPEED, 0};
  world.sight.refreshView(monster);
}

static int attackRangeOf(const Monster& monster) { return ATTACK_RANGE + (monster.row->isBoss ? BOSS_EXTRA_RANGE : 0); }

// How far from the player the monster stops.
static int stopDistanceOf(const Monster& monster) { return ATTACK_RANGE * 2 / 3 + (monster.row->isBoss ? BOSS_EXTRA_RANGE : 0); }

// Whether a boss at this place would neither hide a hero nor stand behind a tree.
static bool isClear(const Zone& zone, MapPoint place) {
  constexpr int HIDING_DISTANCE = 60;  // heroes who follow the boss stop a little earlier, otherwise it would have to make room again
  auto isHidden = [&](auto& entry) { return entry.second->isAlive() && distance(entry.second->place, place) < HIDING_DISTANCE; };
  return zone.ground->isUncovered(place) && std::ranges::none_of(zone.players, isHidden);
}

// Goes to the left or right of the player, where neither hides the other, and preferably not behind a tree or in front of a companion.
bool Monsters::walkBeside(Zone& zone, Monster& monster, MapPoint player) {
  int offset = monster.place.x < player.x ? -stopDistanceOf(monster) : stopDistanceOf(monster);
  MapPoint nearSide{player.x + offset, player.y}, farSide{player.x - offset, player.y};
  if (!isClear(zone, nearSide) && isClear(zone, farSide)) std::swap(nearSide, farSide);
  if (walkTo(zone, monster, nearSide)) return true;
  return walkTo(zone, monster, farSide);
}

// Where the monsters of a pack stand around the player, so that they hide neither one another nor the player. If the player takes a small
// step, all of them still reach the player.
constexpr MapPoint CORNERS[] = {{-58, -36}, {58, -36}, {-58, 36}, {58, 36}};

static bool isAtCorner(MapPoint place, MapPoint player) {
  constexpr int MAX_CORNER_DISTANCE = 30;
  return std::ranges::any_of(
      CORNERS, [&](auto corner) { return distance(place, {player.x + corner.x, player.y + corner.y}) < MAX_CORNER_DISTANCE; });
}

static bool isOnlyHunter(const Zone& zone, const Monster& monster) {
  return std::ranges::count(zone.monsters, monster.targetId, [](auto& entry) { return entry.second.targetId; }) == 1;
}

// Goes to the nearest free corner.
bool Monsters::walkToCorner(Zone& zone, Monster& monster, MapPoint player) {
  std::optional<MapPoint> nearest;
  for (auto [x, y] : CORNERS) {
    MapPoint corner{player.x + x, player.y + y};
    if (nearest && distance(monster.place, *nearest) <= distance(monster.place, corner)) continue;
    if (!isCrowded(zone, monster, corner) && zone.ground->isLineFree(monster.place, corner)) nearest = corner;
  }
  if (!nearest) return false;
  return walkTo(zone, monster, *nearest);
}

bool Monsters::isCrowded(const Zone& zone, const Monster& monster, MapPoint place) const {
  return std::ranges::any_of(zone.monsters, [&](auto& entry) {
    auto& rival = entry.second;
    bool huntsSamePlayer = &rival != &monster && rival.isAlive() && rival.targetId == monster.targetId;
    return huntsSamePlayer && distance(rival.walk.path.back(), place) < MIN_MONSTER_DISTANCE;
  });
}

void Monsters::stepMap(Zone& zone) {
  std::erase_if(heldUntilMs_, [this](auto& entry) { return entry.second <= world.nowMs; });
  for (auto& [id, monster] : stillIn(zone.monsters)) stepMonster(zone, monster);
}

void Monsters::stepMonster(Zone& zone, Monster& monster) {
  MapPoint previousPlace = std::exchange(monster.place, monster.walk.placeAt(world.nowMs));
  world.sight.refreshView(monster, previousPlace);
  if (!monster.isAlive()) {
    if (world.nowMs >= monster.respawnsAtMs) respawn(monster);
  } else if (monster.targetId) hunt(zone, monster);
  else if (world.nowMs >= monster.healsAtMs) recover(monster);
  else if (world.nowMs >= monster.wandersAtMs) wander(zone, monster);
}

void Monsters::recover(Monster& monster) {
  monster.healsAtMs = NEVER;
  if (distance(monster.place, monster.home) > MAX_RECOVERY_RANGE) {  // trees have blocked its way home
    world.sendToViewers(monster, MessageType::MAP_REMOVE_MONSTER, {static_cast<int>(monster.id)});
    return respawn(monster);
  }
  monster.hp = monster.powers.maxHP;
  monster.attackerIds.clear();
  world.sendToViewers(monster, MessageType::TARGET_UPDATE_BLOOD, {monster.kind, monster.id, false, monster.hp});
}

void Monsters::wander(Zone& zone, Monster& monster) {
  bool isFirstTime = monster.wandersAtMs == 0;
  if (!isFirstTime && !monster.row->isBoss) walkTo(zone, monster, world.randomPointNear(monster.home, WANDER_RANGE, WANDER_RANGE));
  monster.wandersAtMs = world.nowMs + world.randomInt(MIN_WANDER_INTERVAL_MS, MAX_WANDER_INTERVAL_MS);
}

static bool canReach(const Monster& monster, const Player* player) {
  if (!player || !player->isAlive()) return false;
  // In a dungeon, enemies come from any distance, because a client's attack button finds only those within 600 pixels.
  return monster.zone->isInstance || distance(monster.home, player->place) <= HUNT_RANGE;
}

void Monsters::hunt(Zone& zone, Monster& monster) {
  if (heldUntilMs_.contains(monster.id)) return;
  Player* player = valueAt(zone.players, monster.targetId);
  bool hasTimedOut = !zone.isInstance && world.nowMs >= monster.givesUpAtMs;
  bool canReachPlayer = canReach(monster, player);
  if (!canReachPlayer && huntNextAttacker(zone, monster)) return;
  if (!canReachPlayer || hasTimedOut) {
    stopHunting(monster);
    // Otherwise the player's pet would go on fighting.
    if (player && world.nowMs - player->attackedAtMs >= HUNT_TIMEOUT_MS) world.fight.endFightUnlessHunted(*player);
    return;
  }
  if (distance(monster.place, player->place) > attackRangeOf(monster)) approach(zone, monster, *player);
  else attack(zone, monster, *player);
}

bool Monsters::huntNextAttacker(const Zone& zone, Monster& monster) {
  Player* nearest = nullptr;
  for (auto& [id, player] : zone.players) {
    bool isFighting = monster.attackerIds.contains(id) && world.nowMs - player->attackedAtMs < HUNT_TIMEOUT_MS;
    if (!isFighting || !canReach(monster, player)) continue;
    if (!nearest || distance(monster.place, player->place) < distance(monster.place, nearest->place)) nearest = player;
  }
  if (!nearest) return false;
  monster.targetId = 0;
  huntAttacker(monster, *nearest);
  return true;
}

void Monsters::approach(Zone& zone, Monster& monster, const Player& player) {
  bool isBoss = monster.row->isBoss;
  int range = attackRangeOf(monster);
  // Goes to where the player is heading, otherwise they would run past each other.
  bool isPlayerComing = isBoss && !player.path.empty() && distance(monster.place, player.path.back()) <= range;
  MapPoint goal = isPlayerComing ? player.path.back() : player.place;
  bool isOnItsWay = !monster.walk.isOver(world.nowMs) && distance(monster.walk.path.back(), goal) <= range;
  if (isOnItsWay) return;
  bool hasFoundPlace = isBoss ? walkBeside(zone, monster, goal) : walkToCorner(zone, monster, goal);
  if (hasFoundPlace) return;
  double playerDistance = distance(monster.place, player.place);
  MapPoint beforePlayer = pointBetween(monster.place, player.place, (playerDistance - stopDistanceOf(monster)) / playerDistance);
  if (!walkTo(zone, monster, beforePlayer)) walkTo(zone, monster, player.place);
}

void Monsters::attack(Zone& zone, Monster& monster, Player& player) {
  bool isPlayerStanding = player.path.empty() || player.place == player.path.back();
  // Takes its place before it attacks, otherwise it would slide along while attacking.
  if (isPlayerStanding && takePosition(zone, monster, player)) return;
  if (world.nowMs < monster.attacksAtMs) return;
  monster.attacksAtMs = world.nowMs + ATTACK_INTERVAL_MS;
  holdStill(monster, ATTACK_DURATION_MS);
  if (auto* skill = Fight::basicAttackOf(CareerType::careerNone)) world.fight.strike({monster, *skill}, {&player}, player.place);
}

bool Monsters::takePosition(Zone& zone, Monster& monster, const Player& player) {
  if (!monster.walk.isOver(world.nowMs)) return true;
  bool isBoss = monster.row->isBoss;
  bool isWaiting = isBoss && world.nowMs < monster.attacksAtMs;  // a boss moves only before its next attack
  int side = monster.place.x < player.place.x ? stopDistanceOf(monster) : -stopDistanceOf(monster);
  MapPoint otherSide{player.place.x + side, player.place.y};
  bool isInTheWay = isBoss && !isClear(zone, monster.place);
  bool makesRoom = isInTheWay && isClear(zone, otherSide) && zone.ground->isLineFree(monster.place, otherSide);
  if (isWaiting || (!makesRoom && isWellPlaced(zone, monster, player.place))) return false;
  return isBoss ? walkBeside(zone, monster, player.place) : walkToCorner(zone, monster, player.place);
}

static bool isBeside(const Monster& monster, MapPoint player) {
  int dx = std::abs(monster.place.x - player.x), dy = std::abs(monster.place.y - player.y);
  return dx >= stopDistanceOf(monster) - 5 && dy <= MIN_PLAYER_DISTANCE;
}

bool Monsters::isWellPlaced(const Zone& zone, const Monster& monster, MapPoint player) const {
  if (monster.row->isBoss) return isBeside(monster, player);
  if (distance(monster.place, player) < MIN_PLAYER_DISTANCE) return false;
  return isOnlyHunter(zone, monster) || (isAtCorner(monster.place, player) && !isCrowded(zone, monster, monster.place));
}

void Monsters::stopHunting(Monster& monster) {
  monster.targetId = 0;
  monster.givesUpAtMs = NEVER;
  monster.healsAtMs = world.nowMs + RECOVERY_DELAY_MS;
  monster.state = RoleState::common;
  walkTo(*monster.zone, monster, monster.home);
  world.sendToViewers(monster, MessageType::CHANGE_FIGHT_STATE, {monster.id, monster.kind, monster.state});
}

void Monsters::huntAttacker(Monster& monster, const Player& attacker) {
  // Attacks by the player's pet do not prolong a hunt, because otherwise it would never end. In a dungeon instance they do, because there
  // the next wave hunts the player in any case.
  bool prolongsHunt = attacker.attackedAtMs == world.nowMs || monster.zone->isInstance;
  bool mayChangeTarget = monster.givesUpAtMs - world.nowMs < TARGET_CHANGE_MS;
  bool isTarget = monster.targetId == attacker.id;
  bool mayHunt = !monster.targetId || (prolongsHunt && (isTarget || mayChangeTarget));
  if (!mayHunt) return;
  monster.givesUpAtMs = world.nowMs + HUNT_TIMEOUT_MS;
  if (isTarget) return;
  monster.attacksAtMs = world.nowMs + world.randomInt(MIN_FIRST_ATTACK_DELAY_MS, MAX_FIRST_ATTACK_DELAY_MS);
  monster.targetId = attacker.id;
}

// On ordinary maps, a human player who attacks one monster of a pack is hunted by the whole pack, unless a monster hunts the player
// already.
void Monsters::onMonsterHit(Monster& monster, Player& attacker, int) {
  monster.attackerIds.insert(attacker.id);
  auto& monsters = monster.zone->monsters;
  bool isHunted = std::ranges::any_of(monsters, [&](auto& entry) { return entry.second.targetId == attacker.id; });
  bool provokesPack = attacker.session && Fight::isOrdinaryMap(*monster.zone) && !isHunted;
  huntAttacker(monster, attacker);
  if (!provokesPack) return;
  for (auto& [id, packMate] : monsters) {
    bool isIdleMate = packMate.row == monster.row && packMate.isAlive() && !packMate.targetId;
    if (isIdleMate && distance(packMate.place, monster.place) < PACK_HELP_RANGE) huntAttacker(packMate, attacker);
  }
}

// On public maps, the experience for a kill grows with the experience that the player needs for the next level, so that hunting stays
// worthwhile; monsters below the player's level bring less. In dungeon instances, a kill brings only the basic amount, because the victory
// has its own reward.
int64_t Monsters::experienceFor(const Monster& monster, const Player& killer) {
  constexpr int KILLS_PER_LEVEL = 2000;
  int64_t basicAmount = 10 + 5 * monster.level;
  if (monster.zone->isInstance) return basicAmount;
  int64_t missingForLevel = allTemplates::experienceTemplateList->expToNextLevel(killer.level);
  return std::max(basicAmount, missingForLevel * std::min(monster.level, killer.level) / killer.level / KILLS_PER_LEVEL);
}

// A boss leaves loot for everybody who has helped to kill it. On boss maps, world_bosses.cpp rewards them.
void Monsters::rewardHelpers(const Monster& boss, const Player& killer) {
  if (!boss.row->isBoss || Fight::isBossMap(*boss.zone)) return;
  for (auto& [id, player] : boss.zone->players) {
    bool hasHelped = player->session && boss.attackerIds.contains(id) && player->side == killer.side;
    if (!hasHelped || player == &killer) continue;
    world.bag.dropLoot(*boss.zone, boss, *player);
    world.reportDeed(*player, {Deed::bossKilled, 1, boss.row->monsterId});
  }
}

void Monsters::onMonsterKilled(Monster& monster, Player& killer) {
  monster.targetId = 0;
  monster.givesUpAtMs = NEVER;
  monster.healsAtMs = NEVER;
  monster.walk = {{monster.place}, WALKING_SPEED, 0};
  monster.respawnsAtMs = world.nowMs + (monster.row->isBoss ? BOSS_RESPAWN_DELAY_MS : RESPAWN_DELAY_MS);
  rewardHelpers(monster, killer);
  if (!killer.session) return;
  int missingHealth = killer.powers.maxHP - killer.hp;
  int restorable = Fight::isOrdinaryMap(*monster.zone) ? missingHealth : killer.powers.maxHP;
  if (missingHealth > 0) world.fight.heal(killer, restorable / KILLS_PER_FULL_HEALTH);
  world.growth.addExperience(killer, experienceFor(monster, killer));
  world.bag.dropLoot(*monster.zone, monster, killer);
  world.reportDeed(killer, {Deed::monsterKilled, 1, monster.row->monsterId});
  if (monster.row->isBoss) world.reportDeed(killer, {Deed::bossKilled, 1, monster.row->monsterId});
}

}  // namespace sandbox
