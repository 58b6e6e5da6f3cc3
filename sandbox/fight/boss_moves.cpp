// Special moves of the bosses on the last maps. They wind up and then leap to the place where their enemy stood, so that the player has
// time to step aside. At half health they call helpers, who leave when the fight is over.
#include "data/static/hero/skill_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

class BossMoves : public Topic {
 public:
  using Topic::Topic;

 private:
  // Monster ids of each boss and its helper.
  static constexpr std::pair<int, int> HELPER_OF[] = {{7004, 7003}, {8004, 8002}};
  static constexpr int64_t FIRST_LEAP = 3000, LEAP_EVERY = 12000, WIND_UP = 2000, IN_THE_AIR = 300;  // ms
  // Distances in px: how far around the landing players are hit, and how far beside the boss its helpers appear.
  static constexpr int CRUSHED = 120, HELPER_BESIDE = 130;
  // The kind of jump that the client shows.
  static constexpr int ARC = 1;
  // Skill level of the landing, which makes it nearly twice as strong as a basic attack on a hero in armour.
  static constexpr int LEAP_LEVEL = 3;

  struct Battle {
    enum { fighting, windingUp, leaping } phase = fighting;
    int64_t until = 0;  // time in ms when the phase is over
    MapPoint landing;
    std::vector<int> helpers;
  };

  void stepField(Field& field) override {
    for (auto [bossId, helperId] : HELPER_OF) {
      auto* row = allTemplates::monsterTemplateList->getTemplate(bossId);
      if (!row || row->sceneId != field.mapId) continue;
      auto found = std::ranges::find(field.monsters, row, [](auto& each) { return each.second.row; });
      if (found == field.monsters.end()) continue;
      auto& boss = found->second;
      auto enemy = field.players.find(boss.target);
      bool fights = boss.alive() && enemy != field.players.end() && enemy->second->alive();
      fights ? fight(boss, helperId) : endBattle(boss);
    }
  }

  void fight(Monster& boss, int helperId) {
    auto& battle = battles_.try_emplace(boss.id, Battle{.until = world.now + FIRST_LEAP}).first->second;
    if (battle.helpers.empty() && boss.hp <= boss.powers.maxHP / 2) callHelpers(boss, battle, helperId);
    for (int id : battle.helpers)
      if (auto& helper = boss.field->monsters.at(id); helper.target) helper.target = boss.target;
    if (world.now < battle.until) return;
    switch (battle.phase) {
      case Battle::fighting: return windUp(boss, battle);
      case Battle::windingUp: return leap(boss, battle);
      case Battle::leaping: return land(boss, battle);
    }
  }

  void tellWaiting(const Monster& boss, int64_t ms) {
    world.tell(boss, MessageType::TARGET_ATTACKED_WAITING,
               TargetAttackedWaiting{.kind = boss.kind, .roleId = boss.id, .state = boss.state, .milliseconds = static_cast<int>(ms)});
  }

  void windUp(Monster& boss, Battle& battle) {
    auto* enemy = world.player(boss.target);
    if (!enemy) return;
    battle.phase = Battle::windingUp;
    battle.until = world.now + WIND_UP;
    battle.landing = enemy->place;
    world.monsters.hold(boss, WIND_UP + IN_THE_AIR);
    tellWaiting(boss, WIND_UP);
    world.tip(*enemy, boss.row->name + "即将跃起，快躲开！");
  }

  void leap(Monster& boss, Battle& battle) {
    battle.phase = Battle::leaping;
    battle.until = world.now + IN_THE_AIR;
    world.tell(boss, MessageType::PLAYER_JUMP, PlayerJump{boss.id, boss.kind, ARC, battle.landing});
    boss.place = battle.landing;
    boss.walk.path = {battle.landing};
  }

  void land(Monster& boss, Battle& battle) {
    battle.phase = Battle::fighting;
    battle.until = world.now + LEAP_EVERY;
    std::vector<Fighter*> crushed;
    for (auto& [id, player] : boss.field->players)
      if (player->onMap && player->alive() && distance(player->place, battle.landing) < CRUSHED) crushed.push_back(player);
    if (auto* skill = Fight::plainSkill(0); skill && !crushed.empty()) world.fight.strike(boss, crushed, *skill, LEAP_LEVEL, boss.place);
  }

  void callHelpers(Monster& boss, Battle& battle, int helperId) {
    auto* row = allTemplates::monsterTemplateList->getTemplate(helperId);
    if (!row) return;
    for (int beside : {-HELPER_BESIDE, HELPER_BESIDE}) {
      auto& helper = world.monsters.spawn(*boss.field, *row, {boss.place.x + beside, boss.place.y});
      helper.target = boss.target;
      battle.helpers.push_back(static_cast<int>(helper.id));
      world.tell(helper, MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{world.sight.describe(helper)}});
    }
  }

  void killed(Monster& monster, Player&) override {
    for (auto& [id, battle] : battles_)
      if (std::ranges::count(battle.helpers, monster.id)) monster.returnsAt = INT64_MAX;
  }

  void endBattle(Monster& boss) {
    auto over = battles_.extract(boss.id);
    if (!over) return;
    if (over.mapped().phase == Battle::windingUp) tellWaiting(boss, 0);
    for (int id : over.mapped().helpers) world.monsters.dismiss(*boss.field, id);
  }

  std::map<int64_t, Battle> battles_;  // by boss
};

template class Listed<BossMoves>;

}  // namespace sandbox
