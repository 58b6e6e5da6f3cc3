/*
 * Fills a field with monsters from the templates and then drives them step by step. struck()
 * records who hit a monster, or when a dead one returns; step() reads this later and either hunts,
 * revives or lets the monster wander. Target 0 means that it is not fighting.
 */
#include "sandbox/monsters.h"

#include "data/static/hero/skill_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int PACK = 4, ROOM = 160;                                   // monsters at a place, and px around it
constexpr int SPEED = 60, ARM = 90, LEASH = 700;                      // px: how far it strikes, how far it leaves its home
constexpr int64_t BLOW_EVERY = 1800, AWAY = 8000, BOSS_AWAY = 60000;  // ms

void Monsters::settle(Field& field) {
  for (auto& row : allTemplates::monsterTemplateList->getTemplates()) {
    if (row.sceneId != field.mapId) continue;
    for (auto place : row.places)
      for (int i = 0; i < (row.isBoss ? 1 : PACK); ++i) {
        Monster monster;
        monster.kind = SceneObjType::monster;
        monster.id = ++lastId_;
        monster.row = &row;
        monster.level = row.level;
        monster.field = &field;
        // A boss gets no spread around its place, while the members of a pack are scattered so
        // that they do not all stand on one point.
        int room = row.isBoss ? 0 : ROOM;
        monster.home = field.ground->nearest(world_.around(whole(place), room, room));
        monster.place = monster.home;
        monster.walk = {{monster.home}, SPEED, 0};
        monster.hp = std::max(1, row.totalHp);
        monster.powers = {monster.hp, 20 + 7 * row.level, 3 * row.level, 0, 0};
        // std::move is only a cast here, so the id is still read from the intact monster before
        // emplace takes it over.
        field.monsters.emplace(static_cast<int>(monster.id), std::move(monster));
      }
  }
}

void Monsters::goTo(Field& field, Monster& monster, MapPoint place) {
  // Only straight walks are possible: if the line is blocked, the monster keeps its present walk
  // and nobody is told. The start is monster.place, so step() must have brought it up to date
  // first.
  if (!field.ground->free(monster.place, place)) return;
  monster.walk = {{monster.place, place}, SPEED, world_.now};
  world_.tell(monster, MessageType::MAP_MONSTER_MOVE,
              MapMonsterMove{static_cast<int>(monster.id), monster.place, SPEED, {monster.walk.path, false}});
}

void Monsters::step(Field& field) {
  for (auto& [id, monster] : field.monsters) {
    monster.place = monster.walk.at(world_.now);
    if (!monster.alive()) {
      if (world_.now < monster.returnsAt) continue;
      monster.hp = monster.powers.maxHP;
      monster.state = RoleState::common;
      monster.place = monster.home;
      monster.walk = {{monster.home}, SPEED, 0};
      world_.tell(monster, MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{world_.sight.describe(monster)}});
    } else if (monster.target) hunt(field, monster);
    else if (world_.now >= monster.wandersAt) {
      // While wandersAt is 0, only the time of the first walk is set. Bosses stay where they are.
      if (monster.wandersAt && !monster.row->isBoss) goTo(field, monster, world_.around(monster.home, ROOM / 2, ROOM / 2));
      monster.wandersAt = world_.now + world_.chance(4000, 12000);
    }
  }
}

void Monsters::hunt(Field& field, Monster& monster) {
  auto found = field.players.find(monster.target);
  Player* player = found == field.players.end() ? nullptr : found->second;
  // The leash is measured from the monster's home to the player, not to the monster. Giving up
  // restores full health, so a fight cannot be continued later from where it stopped.
  if (!player || !player->alive() || distance(monster.home, player->place) > LEASH) {
    monster.target = 0;
    monster.hp = monster.powers.maxHP;
    monster.state = RoleState::common;
    goTo(field, monster, monster.home);
    world_.tell(monster, MessageType::CHANGE_FIGHT_STATE, ChangeFightState{monster.id, monster.kind, monster.state});
    world_.tell(monster, MessageType::TARGET_UPDATE_BLOOD, TargetUpdateBlood{monster.kind, monster.id, false, monster.hp});
    return;
  }
  double far = distance(monster.place, player->place);
  if (far > ARM) {
    // A walk that still ends within reach of the player is kept, which saves a new move message at
    // each step.
    if (!monster.walk.over(world_.now) && distance(monster.walk.path.back(), player->place) <= ARM) return;
    // Stops at two thirds of the reach: from 300 px away it walks (300 - 60) / 300 = 0.8 of the
    // way and ends 60 px from the player.
    goTo(field, monster, between(monster.place, player->place, (far - ARM * 2 / 3) / far));
  } else if (world_.now >= monster.strikesAt) {
    monster.strikesAt = world_.now + BLOW_EVERY;
    if (auto* skill = Fight::plainSkill(0)) world_.fight.strike(monster, {player}, *skill, 1, player->place);
  }
}

void Monsters::struck(Monster& monster, Fighter& by) {
  if (by.kind != SceneObjType::player) return;
  auto& player = static_cast<Player&>(by);
  if (monster.alive()) {
    // Must come before the target is set, because both lines test for a missing target. The first
    // blow falls 900 ms later at the earliest; hits by further players change neither time nor
    // target.
    if (!monster.target) monster.strikesAt = world_.now + BLOW_EVERY / 2;
    if (!monster.target) monster.target = player.id;
    return;
  }
  monster.target = 0;
  // A path of one point keeps the body where it fell, since step() goes on reading the place from
  // the walk.
  monster.walk = {{monster.place}, SPEED, 0};
  monster.returnsAt = world_.now + (monster.row->isBoss ? BOSS_AWAY : AWAY);
  if (!player.session) return;
  world_.growth.gain(player, 10 + 5 * monster.level);
  world_.bag.leave(*monster.field, monster, player);
  world_.quests.done(player, monster.row->monsterId);
}

}  // namespace sandbox
