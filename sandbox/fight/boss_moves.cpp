// Special moves of the bosses in the story. They wind up and then leap to the place where their enemy stood, so that the player has time to
// step aside. A boss that hits nobody is dazed for a moment. The less health they have left, the sooner they leap again. In several stages
// they speak, rest and call helpers, who leave when the fight is over. A player whom they have defeated revives nearby and finds them as
// wounded as before, even days later.
#include "data/static/hero/skill_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/daily.h"
#include "protocol/fight.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "sandbox/saved_data.h"

namespace sandbox {
namespace {

struct BossStage {
  int healthPercent;  // the stage begins when the boss has at most this much health left
  int textId;         // a description that the players around read
  int restMs = 0;     // during which the boss does not attack
  int helperId = 0;   // monster id; 0 = no helpers
  bool leapsAway = false;
};

const std::map<int, std::vector<BossStage>> STAGES_BY_BOSS = {
    {2005, {{50, 720110, 4000}}},                               // 野猪王
    {3004, {{66, 720120, 2500, 0, true}, {33, 720121, 2500}}},  // 白虎王
    {4004, {{70, 720130, 0, 4003}, {35, 720130, 0, 4003}}},     // 僵尸王
    {5004, {{66, 720140, 2500, 0, true}, {33, 720141}}},        // 竹海熊王
    {6004, {{70, 720150, 0, 6002}, {35, 720150, 0, 6002}}},     // 青蛟王
    // 赤炎魔王
    {7004, {{100, 720160, 4000}, {75, 720161, 5000, 7003}, {50, 720162, 6000}, {25, 720163, 5000, 7003}, {8, 720165, 7000}}},
    // 白龙王
    {8004, {{100, 720170, 2500}, {70, 720171, 0, 8002}, {35, 720172, 4000, 8002}, {8, 720174, 6000}}},
    // Elite bosses to which the story leads. They only leap.
    {11411, {}},
    {11412, {}},
    {11413, {}},
    {11414, {}},
};

// What a boss says when it dies, as a description. People quote it later in the story, so everybody for whom the death counts reads it.
const std::map<int, int> LAST_WORDS_BY_BOSS = {{7004, 720164}, {8004, 720173}, {11414, 720180}};

void sendWords(Player& player, int textId) { player.send(MessageType::SCENE_WORD_SHOW, SceneWordShow{.id = textId}); }

}  // namespace

class BossMoves : public Feature {
 public:
  using Feature::Feature;

 private:
  static constexpr int64_t FIRST_LEAP_DELAY_MS = 3000, MIN_LEAP_INTERVAL_MS = 7000, WIND_UP_MS = 2000, LEAP_DURATION_MS = 300,
                           DAZE_MS = 2000;
  static constexpr int LANDING_HIT_RANGE = 120, HELPER_DISTANCE = 130;  // px
  static constexpr int JUMP_KIND = 1;                                   // the animation that the client shows
  static constexpr int LANDING_SKILL_LEVEL = 6;                         // makes the landing twice as strong as a basic attack

  struct Battle {
    enum { fighting, windingUp, leaping } phase = fighting;
    int64_t phaseEndsAtMs = 0;
    MapPoint landing;
    size_t nextStage = 0;
    std::vector<int> helpers;
  };

  void stepMap(Zone& zone) override {
    for (auto& [bossId, stages] : STAGES_BY_BOSS) {
      auto* row = allTemplates::monsterTemplateList->getTemplate(bossId);
      if (!row || row->sceneId != zone.mapId) continue;
      auto found = std::ranges::find(zone.monsters, row, [](auto& entry) { return entry.second.row; });
      if (found == zone.monsters.end()) continue;
      auto& boss = found->second;
      auto* enemy = valueAt(zone.players, boss.targetId);
      bool isFighting = boss.isAlive() && enemy && enemy->isAlive();
      if (isFighting) continueBattle(boss, *enemy, stages);
      else endBattle(boss);
    }
  }

  static bool isDue(const Monster& boss, const BossStage& stage) {
    return int64_t{boss.hp} * 100 <= int64_t{boss.powers.maxHP} * stage.healthPercent;
  }

  // A boss that is wounded already begins with the latest stage that it has reached.
  void beginBattle(Monster& boss, Player& enemy, const std::vector<BossStage>& stages) {
    restoreWounds(boss, enemy);
    size_t reachedCount = std::ranges::count_if(stages, [&](auto& stage) { return isDue(boss, stage); });
    battles_[boss.id] = {.phaseEndsAtMs = world.nowMs + FIRST_LEAP_DELAY_MS, .nextStage = std::max<size_t>(reachedCount, 1) - 1};
  }

  void continueBattle(Monster& boss, Player& enemy, const std::vector<BossStage>& stages) {
    if (!battles_.contains(boss.id)) beginBattle(boss, enemy, stages);
    auto& battle = battles_.at(boss.id);
    bool canBeginStage = battle.phase == Battle::fighting && battle.nextStage < stages.size();
    if (canBeginStage && isDue(boss, stages[battle.nextStage])) beginStage(boss, battle, enemy, stages[battle.nextStage++]);
    for (int id : battle.helpers) {
      auto& helper = boss.zone->monsters.at(id);
      if (helper.targetId) helper.targetId = boss.targetId;
    }
    if (world.nowMs < battle.phaseEndsAtMs) return;
    switch (battle.phase) {
      case Battle::fighting: return windUp(boss, battle, enemy);
      case Battle::windingUp: return leap(boss, battle);
      case Battle::leaping: return land(boss, battle, enemy);
    }
  }

  void beginStage(Monster& boss, Battle& battle, const Player& enemy, const BossStage& stage) {
    for (auto& [id, player] : boss.zone->players)
      if (isInView(player->place, boss.place)) sendWords(*player, stage.textId);
    if (stage.helperId) callHelpers(boss, battle, stage.helperId);
    if (stage.restMs == 0) return;
    world.monsters.holdStill(boss, stage.restMs);
    battle.phaseEndsAtMs = std::max(battle.phaseEndsAtMs, world.nowMs + stage.restMs);
    if (stage.leapsAway) leapAway(boss, enemy);
  }

  // Leaps back, or over the enemy if something is behind the boss.
  void leapAway(Monster& boss, const Player& enemy) {
    constexpr int LEAP_DISTANCE = 250;
    int back = boss.place.x < enemy.place.x ? -LEAP_DISTANCE : LEAP_DISTANCE;
    for (int x : {boss.place.x + back, enemy.place.x - back}) {
      MapPoint landing{x, boss.place.y};
      if (boss.zone->ground->isFree(landing) && boss.zone->ground->isLineFree(boss.place, landing)) return leapTo(boss, landing);
    }
  }

  void leapTo(Monster& boss, MapPoint landing) {
    world.sendToViewers(boss, MessageType::PLAYER_JUMP, PlayerJump{boss.id, boss.kind, JUMP_KIND, landing});
    boss.place = landing;
    boss.walk.path = {landing};
  }

  void sendWindUp(const Monster& boss, int64_t durationMs) {
    world.sendToViewers(
        boss, MessageType::TARGET_ATTACKED_WAITING,
        TargetAttackedWaiting{.kind = boss.kind, .roleId = boss.id, .state = boss.state, .durationMs = static_cast<int>(durationMs)});
  }

  void windUp(Monster& boss, Battle& battle, Player& enemy) {
    battle.phase = Battle::windingUp;
    battle.phaseEndsAtMs = world.nowMs + WIND_UP_MS;
    battle.landing = enemy.place;
    world.monsters.holdStill(boss, WIND_UP_MS + LEAP_DURATION_MS);
    sendWindUp(boss, WIND_UP_MS);
    world.showTip(enemy, boss.row->name + "即将跃起，快躲开！");
  }

  void leap(Monster& boss, Battle& battle) {
    battle.phase = Battle::leaping;
    battle.phaseEndsAtMs = world.nowMs + LEAP_DURATION_MS;
    leapTo(boss, battle.landing);
  }

  void land(Monster& boss, Battle& battle, Player& enemy) {
    battle.phase = Battle::fighting;
    battle.phaseEndsAtMs = world.nowMs + MIN_LEAP_INTERVAL_MS + MIN_LEAP_INTERVAL_MS * boss.hp / boss.powers.maxHP;
    std::vector<Fighter*> targets;
    for (auto& [id, player] : boss.zone->players)
      if (player->isOnMap && player->isAlive() && distance(player->place, battle.landing) < LANDING_HIT_RANGE) targets.push_back(player);
    if (targets.empty()) return daze(boss, enemy);
    if (auto* skill = Fight::basicAttackOf(0)) world.fight.strike(boss, targets, *skill, LANDING_SKILL_LEVEL, boss.place);
  }

  void daze(Monster& boss, Player& enemy) {
    world.monsters.holdStill(boss, DAZE_MS);
    world.showTip(enemy, boss.row->name + "扑了个空，趁现在！");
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

  void restoreWounds(Monster& boss, Player& enemy) {
    int lastHp = valueAt(lastHp_.read(enemy.id), boss.row->monsterId);
    if (lastHp == 0 || lastHp >= boss.hp) return;
    boss.hp = lastHp;
    world.sendToViewers(boss, MessageType::TARGET_UPDATE_BLOOD, TargetUpdateBlood{boss.kind, boss.id, false, boss.hp});
  }

  void onPlayerDied(Player& player, Fighter&) override {
    constexpr int REVIVAL_DISTANCE = 450;
    for (auto& [id, monster] : player.zone->monsters) {
      if (monster.targetId != player.id || !battles_.contains(monster.id)) continue;
      lastHp_[player.id][monster.row->monsterId] = monster.hp;
      MapPoint entry = world.travel.arrivalPlace(*player.zone);
      double ratio = std::min(1.0, REVIVAL_DISTANCE / std::max(1.0, distance(monster.home, entry)));
      player.revivalPlace = pointBetween(monster.home, entry, ratio);
    }
  }

  void onMapEntered(Player& player) override {
    if (player.zone->isInstance || !player.revivalPlace) return;
    player.revivalPlace.reset();
    auto& lastHp = lastHp_.read(player.id);
    bool isNearVictor =
        std::ranges::any_of(player.zone->monsters, [&](auto& entry) { return lastHp.contains(entry.second.row->monsterId); });
    if (isNearVictor) adviseAfterRevival(player);
  }

  // Waits until the client shows the map, because the window of the defeat would cover the advice, and the new map would remove it.
  void adviseAfterRevival(const Player& player) {
    constexpr int64_t DELAY_MS = 1000;
    constexpr int ADVICE_TEXT_ID = 720100;
    world.runAfter(DELAY_MS, [this, id = player.id] {
      if (auto* revived = world.player(id)) sendWords(*revived, ADVICE_TEXT_ID);
    });
  }

  void onMonsterKilled(Monster& monster, Player& killer) override {
    if (STAGES_BY_BOSS.contains(monster.row->monsterId)) lastHp_[killer.id].erase(monster.row->monsterId);
    for (auto& [id, battle] : battles_)
      if (contains(battle.helpers, monster.id)) monster.respawnsAtMs = NEVER;  // helpers do not respawn
  }

  void onDeed(Player& player, const Deed& deed) override {
    bool isKill = deed.kind == Deed::monsterKilled || deed.kind == Deed::monsterKilledByMate;
    int textId = isKill ? valueAt(LAST_WORDS_BY_BOSS, static_cast<int>(deed.objectId)) : 0;
    if (textId) sendWords(player, textId);
  }

  void endBattle(Monster& boss) {
    auto battle = battles_.extract(boss.id);
    if (!battle) return;
    if (battle.mapped().phase == Battle::windingUp) sendWindUp(boss, 0);
    for (int id : battle.mapped().helpers) world.monsters.remove(*boss.zone, id);
  }

  std::map<int64_t, Battle> battles_;                           // by the boss's id in the zone
  PerHero<std::map<int, int>> lastHp_{world, "woundedBosses"};  // by monster id: the boss's health when it defeated the player
};

void Features::addBossMoves(World& world) { world.feature<BossMoves>(); }

}  // namespace sandbox
