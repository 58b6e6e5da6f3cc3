#include "sandbox/fight/monsters.h"

#include <numbers>

#include "data/static/hero/experience_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "sandbox/bag/bag.h"
#include "sandbox/fight/fight.h"
#include "sandbox/hero/growth.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int PACK = 4, ROAM = 50;  // monsters at each place, and px that they stroll from their home
constexpr int STRAYED = 150;        // px; if a monster is farther than this from its home when it is healed, it reappears at home
// SPEED: 60 = 180 px/s. ARM: px that a monster can reach. LEASH: px from its home within which a monster hunts.
constexpr int SPEED = 60, ARM = 90, LEASH = 700;
constexpr int BULK = 35;  // px that a boss adds to its distance from the player and to its reach
constexpr int64_t BLOW_EVERY = 1800, AWAY = 6000, BOSS_AWAY = 30000;  // ms between two attacks, and until a monster or a boss respawns
// GRUDGE: ms until a monster gives up a player who does not attack. MENDING: ms from then until the monster is healed, long enough for a
// player who has died to revive after 30 s and walk back.
constexpr int64_t GRUDGE = 7000, MENDING = 60000;
constexpr int64_t FORGETTING = 3000;  // ms before a monster gives up its player; from then on, it turns to any other player who attacks it
// BESIDE: px between a monster's home and the middle of its pack, which stays free for players. TOO_NEAR: least px between a monster
// and the player whom it attacks.
constexpr int BESIDE = 110, TOO_NEAR = 40;
constexpr int PACK_REACH = 300;  // px from which monsters of the same kind come to help
constexpr int SHOULDER = 45;     // px that two monsters of a pack keep between them
constexpr int64_t STROKE = 400;  // ms that a monster stands still for each attack
// On ordinary maps, a kill restores 1/12 of the health that the player lacks; elsewhere, 1/12 of the player's maximum health.
constexpr int RESTORED = 12;

Monster& Monsters::spawn(Field& field, const MonsterTemplateInfo& row, MapPoint home) {
  auto& monster = field.monsters[++lastId_];
  monster.kind = SceneObjType::monster;
  monster.id = lastId_;
  monster.row = &row;
  monster.level = row.level;
  monster.field = &field;
  monster.place = monster.home = field.ground->nearest(home);
  monster.walk = {{monster.home}, SPEED, 0};
  monster.hp = std::max(1, row.totalHp);
  monster.powers = {monster.hp, 14 + (row.isBoss ? 10 : 5) * row.level, 3 * row.level};
  return monster;
}

void Monsters::dismiss(Field& field, int monsterId) {
  auto gone = field.monsters.extract(monsterId);
  if (!gone || !gone.mapped().alive()) return;
  for (auto& [id, player] : field.players)  // also tells players who saw the monster before it moved on
    if (player->onMap) player->send(MessageType::MAP_REMOVE_MONSTER, MapRemoveMonster{monsterId});
}

void Monsters::hold(Monster& monster, int64_t ms) {
  heldUntil_[monster.id] = world.now + ms;
  stop(monster);
}

void Monsters::settle(Field& field) {
  for (auto& row : allTemplates::monsterTemplateList->getTemplates()) {
    if (row.sceneId != field.mapId) continue;
    int count = row.isBoss ? 1 : PACK;
    for (auto place : row.places)
      for (int i = 0; i < count; ++i) {
        double angle = row.isBoss ? 0 : 2 * std::numbers::pi * (i + 0.5) / count;
        MapPoint home{static_cast<int>(place.x + BESIDE * std::cos(angle) * 1.2), static_cast<int>(place.y + BESIDE * std::sin(angle))};
        spawn(field, row, home);
      }
  }
}

bool Monsters::goTo(Field& field, Monster& monster, MapPoint place) {
  if (!field.ground->free(place) || !field.ground->free(monster.place, place)) return false;
  if (place == monster.place) return stop(monster), true;
  monster.walk = {{monster.place, place}, SPEED, world.now};
  world.tell(monster, MessageType::MAP_MONSTER_MOVE,
             MapMonsterMove{static_cast<int>(monster.id), monster.place, SPEED, {monster.walk.path, false}});
  return true;
}

void Monsters::stop(Monster& monster) {
  if (monster.walk.over(world.now)) return;
  monster.walk = {{monster.place}, SPEED, world.now};
  world.tell(monster, MessageType::MAP_MONSTER_MOVE, MapMonsterMove{static_cast<int>(monster.id), monster.place, SPEED, {}});
}

void Monsters::appearAtHome(Monster& monster) {
  monster.hp = monster.powers.maxHP;
  monster.state = RoleState::common;
  monster.place = monster.home;
  monster.walk = {{monster.home}, SPEED, 0};
  world.tell(monster, MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{world.sight.describe(monster)}});
}

// Goes to the left or right of the player, where neither hides the other, and preferably not behind a tree.
bool Monsters::goBeside(Field& field, Monster& monster, MapPoint him, int px) {
  if (monster.place.x < him.x) px = -px;
  MapPoint near{him.x + px, him.y}, far{him.x - px, him.y};
  if (!field.ground->open(near) && field.ground->open(far)) std::swap(near, far);
  return goTo(field, monster, near) || goTo(field, monster, far);
}

// Where the monsters of a pack stand around the player, so that they hide neither one another nor the player. If the player takes a small
// step, all of them still reach the player.
constexpr MapPoint CORNERS[] = {{-58, -36}, {58, -36}, {-58, 36}, {58, 36}};

static bool isAtCorner(MapPoint place, MapPoint him) {
  constexpr int SHIFT = 30;  // px by which the monster may miss the corner
  return std::ranges::any_of(CORNERS, [&](auto corner) { return distance(place, {him.x + corner.x, him.y + corner.y}) < SHIFT; });
}

static bool isAlone(const Field& field, const Monster& monster) {
  return std::ranges::count(field.monsters, monster.target, [](auto& each) { return each.second.target; }) == 1;
}

// Goes to the nearest free corner.
bool Monsters::goToCorner(Field& field, Monster& monster, MapPoint him) {
  std::optional<MapPoint> best;
  for (auto [x, y] : CORNERS) {
    MapPoint corner{him.x + x, him.y + y};
    if (best && distance(monster.place, *best) <= distance(monster.place, corner)) continue;
    if (!isCrowded(field, monster, corner) && field.ground->free(monster.place, corner)) best = corner;
  }
  return best && goTo(field, monster, *best);
}

bool Monsters::isCrowded(const Field& field, const Monster& monster, MapPoint place) const {
  return std::ranges::any_of(field.monsters, [&](auto& each) {
    auto& other = each.second;
    return &other != &monster && other.alive() && other.target == monster.target && distance(other.walk.path.back(), place) < SHOULDER;
  });
}

void Monsters::stepField(Field& field) {
  std::erase_if(heldUntil_, [this](auto& held) { return held.second <= world.now; });
  for (auto& [id, monster] : field.monsters) {
    MapPoint before = std::exchange(monster.place, monster.walk.at(world.now));
    world.sight.moved(monster, before);
    if (!monster.alive()) {
      if (world.now < monster.returnsAt) continue;
      appearAtHome(monster);
    } else if (monster.target) hunt(field, monster);
    else if (monster.mendsAt && world.now >= monster.mendsAt) {
      monster.mendsAt = 0;
      if (distance(monster.place, monster.home) > STRAYED) {  // trees have blocked its way home
        world.tell(monster, MessageType::MAP_REMOVE_MONSTER, MapRemoveMonster{static_cast<int>(monster.id)});
        appearAtHome(monster);
        continue;
      }
      monster.hp = monster.powers.maxHP;
      world.tell(monster, MessageType::TARGET_UPDATE_BLOOD, TargetUpdateBlood{monster.kind, monster.id, false, monster.hp});
    } else if (world.now >= monster.wandersAt) {
      if (monster.wandersAt && !monster.row->isBoss) goTo(field, monster, world.around(monster.home, ROAM, ROAM));
      monster.wandersAt = world.now + world.chance(4000, 12000);
    }
  }
}

void Monsters::hunt(Field& field, Monster& monster) {
  if (heldUntil_.contains(monster.id)) return;
  auto found = field.players.find(monster.target);
  Player* player = found == field.players.end() ? nullptr : found->second;
  bool bored = monster.givesUpAt && world.now >= monster.givesUpAt;
  if (!player || !player->alive() || bored || distance(monster.home, player->place) > LEASH) {
    letGo(monster);
    if (player && world.now - player->struckAt >= GRUDGE) world.fight.endIfWon(*player);  // otherwise the player's pet would go on fighting
    return;
  }
  bool boss = monster.row->isBoss;
  int bulk = boss ? BULK : 0, arm = ARM + bulk, beside = ARM * 2 / 3 + bulk;
  double far = distance(monster.place, player->place);
  if (far > arm) {
    bool comes = boss && !player->path.empty() && distance(monster.place, player->path.back()) <= arm;
    // Goes to where the player is heading, otherwise they would run past each other.
    MapPoint him = comes ? player->path.back() : player->place;
    if (!monster.walk.over(world.now) && distance(monster.walk.path.back(), him) <= arm) return;
    if (boss ? goBeside(field, monster, him, beside) : goToCorner(field, monster, him)) return;
    if (!goTo(field, monster, between(monster.place, player->place, (far - beside) / far))) goTo(field, monster, player->place);
    return;
  }
  bool due = world.now >= monster.strikesAt, stands = player->path.empty() || player->place == player->path.back();
  if (stands) {  // takes its place before it attacks, otherwise it would slide along while attacking
    if (!monster.walk.over(world.now)) return;
    int dx = std::abs(monster.place.x - player->place.x), dy = std::abs(monster.place.y - player->place.y);
    if (boss && due && (dx < beside - 5 || dy > TOO_NEAR) && goBeside(field, monster, player->place, beside)) return;
    bool well = far >= TOO_NEAR &&
                (isAlone(field, monster) || (isAtCorner(monster.place, player->place) && !isCrowded(field, monster, monster.place)));
    if (!boss && !well && goToCorner(field, monster, player->place)) return;
  }
  if (!due) return;
  monster.strikesAt = world.now + BLOW_EVERY;
  hold(monster, STROKE);
  if (auto* skill = Fight::plainSkill(0)) world.fight.strike(monster, {player}, *skill, 1, player->place);
}

void Monsters::letGo(Monster& monster) {
  monster.target = monster.givesUpAt = 0;
  monster.mendsAt = world.now + MENDING;
  monster.state = RoleState::common;
  goTo(*monster.field, monster, monster.home);
  world.tell(monster, MessageType::CHANGE_FIGHT_STATE, ChangeFightState{monster.id, monster.kind, monster.state});
}

void Monsters::turnOn(Monster& monster, const Player& enemy) {
  // Attacks by the player's pet do not prolong a hunt, because otherwise it would never end. In a dungeon instance they do, because there
  // the next wave hunts the player in any case.
  bool byHimself = enemy.struckAt == world.now || monster.field->instance;
  bool forgets = monster.givesUpAt && monster.givesUpAt - world.now < FORGETTING;
  if (monster.target && !(byHimself && (monster.target == enemy.id || forgets))) return;
  monster.givesUpAt = world.now + GRUDGE;
  if (monster.target == enemy.id) return;
  monster.strikesAt = world.now + world.chance(450, 1350);  // so that the monsters of a pack do not all attack at the same moment
  monster.target = enemy.id;
}

// On ordinary maps, a human player who attacks one monster of a pack is hunted by the whole pack, unless a monster hunts the player
// already.
void Monsters::struck(Monster& monster, Player& by, int) {
  auto& pack = monster.field->monsters;
  bool provokes =
      by.session && Fight::inTheWild(*monster.field) && std::ranges::none_of(pack, [&](auto& each) { return each.second.target == by.id; });
  turnOn(monster, by);
  if (!provokes) return;
  for (auto& [id, other] : pack)
    if (other.row == monster.row && other.alive() && !other.target && distance(other.place, monster.place) < PACK_REACH) turnOn(other, by);
}

// On public maps, the experience for a kill grows with the experience that the player needs for the next level, so that hunting stays
// worthwhile; monsters below the player's level bring less. In dungeon instances, a kill brings only the basic amount, because the victory
// has its own reward.
int64_t Monsters::worthOf(const Monster& monster, const Player& player) {
  constexpr int KILLS_FOR_A_LEVEL = 2000;
  int64_t plain = 10 + 5 * monster.level;
  if (monster.field->instance) return plain;
  int64_t step = allTemplates::experienceTemplateList->stepAfter(player.level);
  return std::max(plain, step * std::min(monster.level, player.level) / player.level / KILLS_FOR_A_LEVEL);
}

void Monsters::killed(Monster& monster, Player& player) {
  monster.target = monster.givesUpAt = monster.mendsAt = 0;
  monster.walk = {{monster.place}, SPEED, 0};
  monster.returnsAt = world.now + (monster.row->isBoss ? BOSS_AWAY : AWAY);
  if (!player.session) return;
  int lacks = player.powers.maxHP - player.hp;
  if (lacks > 0) world.fight.heal(player, (Fight::inTheWild(*monster.field) ? lacks : player.powers.maxHP) / RESTORED);
  world.growth.gain(player, worthOf(monster, player));
  world.bag.leave(*monster.field, monster, player);
  world.did(player, {Deed::monsterKilled, 1, monster.row->monsterId});
  if (monster.row->isBoss) world.did(player, {Deed::bossKilled, 1, monster.row->monsterId});
}

}  // namespace sandbox
