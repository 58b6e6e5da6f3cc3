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

class BossMoves : public Feature {
 public:
  using Feature::Feature;

 private:
  struct BossWithHelpers {
    int bossId, helperId;  // monster ids
  };
  static constexpr BossWithHelpers BOSSES[] = {{7004, 7003}, {8004, 8002}};
  static constexpr int64_t FIRST_LEAP_DELAY_MS = 3000, LEAP_INTERVAL_MS = 12000, WIND_UP_MS = 2000, LEAP_DURATION_MS = 300;
  static constexpr int LANDING_HIT_RANGE = 120, HELPER_DISTANCE = 130;  // px
  static constexpr int JUMP_KIND = 1;                                   // the animation that the client shows
  // Skill level of the landing, which makes it nearly twice as strong as a basic attack on a hero in armour.
  static constexpr int LANDING_SKILL_LEVEL = 3;

  struct Battle {
    enum { fighting, windingUp, leaping } phase = fighting;
    int64_t phaseEndsAtMs = 0;
    MapPoint landing;
    std::vector<int> helpers;
  };

  void stepMap(Zone& zone) override {
    for (auto [bossId, helperId] : BOSSES) {
      auto* row = allTemplates::monsterTemplateList->getTemplate(bossId);
      if (!row || row->sceneId != zone.mapId) continue;
      auto found = std::ranges::find(zone.monsters, row, [](auto& entry) { return entry.second.row; });
      if (found == zone.monsters.end()) continue;
      auto& boss = found->second;
      auto enemy = zone.players.find(boss.targetId);
      bool isFighting = boss.isAlive() && enemy != zone.players.end() && enemy->second->isAlive();
      if (isFighting) continueBattle(boss, helperId);
      else endBattle(boss);
    }
  }

  void continueBattle(Monster& boss, int helperId) {
    auto& battle = battles_.try_emplace(boss.id, Battle{.phaseEndsAtMs = world.nowMs + FIRST_LEAP_DELAY_MS}).first->second;
    if (battle.helpers.empty() && boss.hp <= boss.powers.maxHP / 2) callHelpers(boss, battle, helperId);
    for (int id : battle.helpers)
      if (auto& helper = boss.zone->monsters.at(id); helper.targetId) helper.targetId = boss.targetId;
    if (world.nowMs < battle.phaseEndsAtMs) return;
    switch (battle.phase) {
      case Battle::fighting: return windUp(boss, battle);
      case Battle::windingUp: return leap(boss, battle);
      case Battle::leaping: return land(boss, battle);
    }
  }

  void sendWindUp(const Monster& boss, int64_t durationMs) {
    world.sendToViewers(
        boss, MessageType::TARGET_ATTACKED_WAITING,
        TargetAttackedWaiting{.kind = boss.kind, .roleId = boss.id, .state = boss.state, .durationMs = static_cast<int>(durationMs)});
  }

  void windUp(Monster& boss, Battle& battle) {
    auto* enemy = world.player(boss.targetId);
    if (!enemy) return;
    battle.phase = Battle::windingUp;
    battle.phaseEndsAtMs = world.nowMs + WIND_UP_MS;
    battle.landing = enemy->place;
    world.monsters.holdStill(boss, WIND_UP_MS + LEAP_DURATION_MS);
    sendWindUp(boss, WIND_UP_MS);
    world.showTip(*enemy, boss.row->name + "即将跃起，快躲开！");
  }

  void leap(Monster& boss, Battle& battle) {
    battle.phase = Battle::leaping;
    battle.phaseEndsAtMs = world.nowMs + LEAP_DURATION_MS;
    world.sendToViewers(boss, MessageType::PLAYER_JUMP, PlayerJump{boss.id, boss.kind, JUMP_KIND, battle.landing});
    boss.place = battle.landing;
    boss.walk.path = {battle.landing};
  }

  void land(Monster& boss, Battle& battle) {
    battle.phase = Battle::fighting;
    battle.phaseEndsAtMs = world.nowMs + LEAP_INTERVAL_MS;
    std::vector<Fighter*> targets;
    for (auto& [id, player] : boss.zone->players)
      if (player->isOnMap && player->isAlive() && distance(player->place, battle.landing) < LANDING_HIT_RANGE) targets.push_back(player);
    if (auto* skill = Fight::basicAttackOf(0); skill && !targets.empty())
      world.fight.strike(boss, targets, *skill, LANDING_SKILL_LEVEL, boss.place);
  }

  void callHelpers(Monster& boss, Battle& battle, int helperId) {
    auto* row = allTemplates::monsterTemplateList->getTemplate(helperId);
    if (!row) return;
    for (int offset : {-HELPER_DISTANCE, HELPER_DISTANCE}) {
      auto& helper = world.monsters.spawn(*boss.zone, *row, {boss.place.x + offset, boss.place.y});
      helper.targetId = boss.targetId;
      battle.helpers.push_back(static_cast<int>(helper.id));
      world.sendToViewers(helper, MessageType::MAP_MONSTER_INFO_UPDATE, MapMonsterInfoUpdate{{world.sight.describe(helper)}});
    }
  }

  void onMonsterKilled(Monster& monster, Player&) override {
    for (auto& [id, battle] : battles_)
      if (std::ranges::count(battle.helpers, monster.id)) monster.respawnsAtMs = INT64_MAX;  // helpers do not respawn
  }

  void endBattle(Monster& boss) {
    auto battle = battles_.extract(boss.id);
    if (!battle) return;
    if (battle.mapped().phase == Battle::windingUp) sendWindUp(boss, 0);
    for (int id : battle.mapped().helpers) world.monsters.remove(*boss.zone, id);
  }

  std::map<int64_t, Battle> battles_;  // by the boss's id in the zone
};

template class Listed<BossMoves>;

}  // namespace sandbox
