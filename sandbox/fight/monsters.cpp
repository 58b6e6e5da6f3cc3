#include "sandbox/fight/monsters.h"

#include "data/static/hero/skill_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/bag/bag.h"
#include "sandbox/fight/fight.h"
#include "sandbox/hero/growth.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int PACK = 4, ROOM = 160;                                   // monsters at a place, and px around it
constexpr int SPEED = 60, ARM = 90, LEASH = 700;                      // px: how far it strikes, how far it leaves its home
constexpr int64_t BLOW_EVERY = 1800, AWAY = 8000, BOSS_AWAY = 60000;  // ms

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
  monster.powers = {monster.hp, 20 + 7 * row.level, 3 * row.level};
  return monster;
}

void Monsters::settle(Field& field) {
  for (auto& row : allTemplates::monsterTemplateList->getTemplates()) {
    if (row.sceneId != field.mapId) continue;
    int room = row.isBoss ? 0 : ROOM;
    for (auto place : row.places)
      for (int i = 0; i < (row.isBoss ? 1 : PACK); ++i) spawn(field, row, world.around(whole(place), room, room));
  }
}

void Monsters::goTo(Field& field, Monster& monster, MapPoint place) {
  if (!field.ground->free(monster.place, place)) return;
  monster.walk = {{monster.place, place}, SPEED, world.now};
  world.tell(monster, MessageType::MAP_MONSTER_MOVE,
             MapMonsterMove{static_cast<int>(monster.id), monster.place, SPEED, {monster.walk.path, false}});
}

void Monsters::stepField(Field& field) {
  for (auto& [id, monster] : field.monsters) {
    monster.place = monster.walk.at(world.now);
    if (!monster.alive()) {
      if (world.now < monster.returnsAt) continue;
      monster.hp = monster.powers.maxHP;
      monster.state = RoleState::common;
      monster.place = monster.home;
      monster.walk = {{monster.home}, SPEED, 0};
      world.tell(monster, MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{world.sight.describe(monster)}});
    } else if (monster.target) hunt(field, monster);
    else if (world.now >= monster.wandersAt) {
      if (monster.wandersAt && !monster.row->isBoss) goTo(field, monster, world.around(monster.home, ROOM / 2, ROOM / 2));
      monster.wandersAt = world.now + world.chance(4000, 12000);
    }
  }
}

void Monsters::hunt(Field& field, Monster& monster) {
  auto found = field.players.find(monster.target);
  Player* player = found == field.players.end() ? nullptr : found->second;
  if (!player || !player->alive() || distance(monster.home, player->place) > LEASH) {
    monster.target = 0;
    monster.hp = monster.powers.maxHP;
    monster.state = RoleState::common;
    goTo(field, monster, monster.home);
    world.tell(monster, MessageType::CHANGE_FIGHT_STATE, ChangeFightState{monster.id, monster.kind, monster.state});
    world.tell(monster, MessageType::TARGET_UPDATE_BLOOD, TargetUpdateBlood{monster.kind, monster.id, false, monster.hp});
    return;
  }
  double far = distance(monster.place, player->place);
  if (far > ARM) {
    if (!monster.walk.over(world.now) && distance(monster.walk.path.back(), player->place) <= ARM) return;
    goTo(field, monster, between(monster.place, player->place, (far - ARM * 2 / 3) / far));
  } else if (world.now >= monster.strikesAt) {
    monster.strikesAt = world.now + BLOW_EVERY;
    if (auto* skill = Fight::plainSkill(0)) world.fight.strike(monster, {player}, *skill, 1, player->place);
  }
}

void Monsters::struck(Monster& monster, Player& by, int) {
  if (monster.target) return;
  monster.strikesAt = world.now + BLOW_EVERY / 2;
  monster.target = by.id;
}

void Monsters::killed(Monster& monster, Player& player) {
  monster.target = 0;
  monster.walk = {{monster.place}, SPEED, 0};
  monster.returnsAt = world.now + (monster.row->isBoss ? BOSS_AWAY : AWAY);
  if (!player.session) return;
  world.growth.gain(player, 10 + 5 * monster.level);
  world.bag.leave(*monster.field, monster, player);
  world.did(player, {Deed::monsterKilled, 1, monster.row->monsterId});
  if (monster.row->isBoss) world.did(player, {Deed::bossKilled, 1, monster.row->monsterId});
}

}  // namespace sandbox
