// Special moves of bosses. They wind up, and marks on the ground show where they will strike, so that the player has time to step aside.
// Then they leap to the place where their enemy stood, or cast a spell, or a storm that spares only one place. Whoever is hit can hardly
// heal for a while. A boss that hits nobody is dazed for a moment and takes triple damage, so that stepping aside makes the fight shorter.
// The less health bosses have left, the sooner they strike again. In several stages they speak, rest and call helpers, who leave when the
// fight is over. Against a hero who has trained more than the story asks for, they try again even sooner after a miss, and rest less,
// because they would die otherwise before they have shown their moves.
#include <set>

#include "data/static/hero/skill_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/daily.h"
#include "protocol/fight.h"
#include "sandbox/fight/boss_marks.h"
#include "sandbox/fight/boss_scripts.h"
#include "sandbox/fight/boss_visitors.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/sight.h"
#include "sandbox/still_in.h"
#include "sandbox/tasks/quests.h"

namespace sandbox {
namespace {

void sendWords(Player& player, BossWords words, bool isDream) {
  bool hasDreamText = isDream && words.dreamTextId != 0;
  player.send(MessageType::SCENE_WORD_SHOW, {.textId = hasDreamText ? words.dreamTextId : words.textId});
}

// The white dragon fights in its sleep against heroes who have ended its watch.
void sendWords(Player& player, BossWords words) { sendWords(player, words, player.hero.hasMetGoals(Quests::DRAGON_QUEST)); }

class BossMoves : public Feature {
 public:
  using Feature::Feature;

 private:
  static constexpr int64_t FIRST_MOVE_DELAY_MS = 3000, MIN_MOVE_INTERVAL_MS = 7000, WIND_UP_MS = 2000, LEAP_DURATION_MS = 300,
                           DAZE_MS = 3000;
  static constexpr int HELPER_DISTANCE = 130;       // px
  static constexpr auto JUMP_KIND = JumpType::arc;  // the animation that the client shows
  // The level makes a move twice as strong as a basic attack. World bosses bite hard enough.
  static constexpr int MOVE_SKILL_LEVEL = 6, WORLD_BOSS_MOVE_SKILL_LEVEL = 1;
  static constexpr int MIN_HEAVY_LEVEL = 24;  // of bosses with heavy moves, see minDamagePercent()
  static constexpr int REFUGE_MARK_SKILL_ID = 9100, MARK_SKILL_ID = 9101, WIDE_MARK_SKILL_ID = 9102;  // only marks on the ground

  struct Battle {
    const BossScript* script = nullptr;
    int64_t beganAtMs = 0;
    enum { fighting, windingUp, leaping } phase = fighting;
    int64_t phaseEndsAtMs = 0;
    BossMove move;                  // the latest one
    std::vector<MapPoint> places;   // where the boss will strike
    MapPoint refuge;                // the only place that its latest storm has spared
    std::set<int64_t> unwarnedIds;  // players who came after the marks were shown; the move does not hit them
    int64_t restsUntilMs = 0;
    int moveCount = 0;
    bool hasMissed = false;  // with its last move
    size_t begunStages = 0;  // the skipped ones included
    bool owesMove = false;   // the one of its stage
    int64_t enemyId = 0;
    std::vector<int> helpers;

    const BossStage* stage() const { return begunStages == 0 ? nullptr : &script->stages[begunStages - 1]; }
    const BossStage* nextStage() const { return begunStages == script->stages.size() ? nullptr : &script->stages[begunStages]; }
  };

  static Battle* battleOf(Monster& boss) { return std::any_cast<Battle>(&boss.battle); }

  // Auto-fight must win the story, although it does not step aside. So the kings with heavy moves have weaker basic attacks.
  void onMapCreated(Zone& zone) override {
    constexpr int ATTACK_PERCENT = 40;
    if (!Fight::isOrdinaryMap(zone)) return;
    for (auto& [id, monster] : zone.monsters)
      if (monster.row->isBoss && monster.level >= MIN_HEAVY_LEVEL) monster.powers.attack = monster.powers.attack * ATTACK_PERCENT / 100;
  }

  // The battle, from the boss's first enemy to its last.

  void stepMap(Zone& zone) override {
    for (auto& [id, boss] : stillIn(zone.monsters)) {
      auto* script = findBossScript(boss.row->monsterId);
      if (!script) continue;
      if (auto* enemy = findEnemy(zone, boss)) continueBattle(boss, *script, *enemy);
      else endBattle(boss);
    }
  }

  // The living player whom the boss hunts. When this one falls, the boss turns to the next at once: a monster that stands still after its
  // blow would do so only later, and the battle would end before. Returns nullptr if nobody fights the boss.
  Player* findEnemy(const Zone& zone, Monster& boss) {
    if (!boss.isAlive() || !boss.targetId) return nullptr;
    auto* enemy = valueAt(zone.players, boss.targetId);
    if (enemy && enemy->isAlive()) return enemy;
    return world.monsters.huntNextAttacker(zone, boss) ? valueAt(zone.players, boss.targetId) : nullptr;
  }

  void continueBattle(Monster& boss, const BossScript& script, Player& enemy) {
    if (!battleOf(boss)) beginBattle(boss, script, enemy);
    auto& battle = *battleOf(boss);
    turnTo(boss, battle, enemy);
    if (boss.hasBuff(Fight::DAZED) && !isOwnStageDue(boss, battle)) return;
    continueStages(boss, battle, enemy);
    continueMove(boss, battle, enemy);
  }

  void beginBattle(Monster& boss, const BossScript& script, const Player& enemy) {
    visitors_.restoreWounds(boss, enemy);
    boss.battle = Battle{.script = &script,
                         .beganAtMs = world.nowMs,
                         .phaseEndsAtMs = world.nowMs + FIRST_MOVE_DELAY_MS,
                         .begunStages = countSkippedStages(boss, script)};
  }

  void turnTo(Monster& boss, Battle& battle, const Player& enemy) {
    bool isNewEnemy = std::exchange(battle.enemyId, enemy.id) != enemy.id;
    bool isKing = boss.level >= MIN_HEAVY_LEVEL && Fight::isOrdinaryMap(*boss.zone);
    if (isNewEnemy && isKing) boss.enemyStrength = Monsters::strengthAgainst(boss, enemy);
    for (int id : battle.helpers) {
      auto& helper = boss.zone->monsters.at(id);
      if (helper.targetId || (isNewEnemy && helper.isAlive())) helper.targetId = enemy.id;
    }
  }

  void endBattle(Monster& boss) {
    auto* battle = battleOf(boss);
    if (!battle) return;
    if (battle->phase == Battle::windingUp) sendWindUp(boss, 0);
    for (int id : battle->helpers) world.monsters.remove(*boss.zone, id);
    boss.battle.reset();
    boss.minHp = 0;
  }

  void onMapEntered(Player& player) override {
    for (auto& [id, monster] : player.zone->monsters) {
      auto* battle = battleOf(monster);
      if (!battle) continue;
      battle->unwarnedIds.insert(player.id);
      if (monster.targetId != player.id) continue;
      // A map stands still while nobody is there. So the boss's next move may be overdue, and a move that had begun has lost its marks.
      battle->phase = Battle::fighting;
      battle->restsUntilMs = std::max(battle->restsUntilMs, world.nowMs + FIRST_MOVE_DELAY_MS);
    }
  }

  // The hero whom it has defeated may come back with others, who strike first.
  void onMonsterHit(Monster& boss, Player& attacker, int) override {
    auto* battle = battleOf(boss);
    if (battle && visitors_.restoreWounds(boss, attacker))
      battle->begunStages = std::max(battle->begunStages, countSkippedStages(boss, *battle->script));
  }

  void onMonsterKilled(Monster& monster, Player&) override {
    for (auto& [id, boss] : monster.zone->monsters) {
      auto* battle = battleOf(boss);
      if (battle && contains(battle->helpers, monster.id)) monster.respawnsAtMs = NEVER;  // helpers do not respawn
    }
    if (monster.hasBuff(Fight::DAZED)) replaceAdvice(monster);
  }

  // The advice to strike the dazed boss would otherwise stay on the screen and seem to speak of the next one.
  static void replaceAdvice(const Monster& boss) {
    constexpr int BOSS_IS_DEAD_TEXT_ID = 720104;
    auto* script = findBossScript(boss.row->monsterId);
    if (script && script->lastWords.textId) return;
    for (auto& [id, player] : boss.zone->players)
      if (isFighting(boss, *player) && isInView(player->place, boss.place)) sendWords(*player, {BOSS_IS_DEAD_TEXT_ID});
  }

  void onDeed(Player& player, const Deed& deed) override {
    bool isKill = deed.kind == Deed::monsterKilled || deed.kind == Deed::monsterKilledByMate;
    auto* script = isKill ? findBossScript(static_cast<int>(deed.objectId)) : nullptr;
    if (script && script->lastWords.textId) sendWords(player, script->lastWords, player.hero.hasDone(Quests::DRAGON_QUEST));
  }

  // Stages

  static bool isDue(const Monster& boss, const BossStage& stage) { return stage.isReached(boss.hp, boss.powers.maxHP); }

  static bool isOwnStageDue(const Monster& boss, const Battle& battle) {
    auto* next = battle.nextStage();
    return next && next->move && isDue(boss, *next);
  }

  // A boss that is wounded already begins with the latest stage that it has reached.
  static size_t countSkippedStages(const Monster& boss, const BossScript& script) {
    size_t reachedCount = std::ranges::count_if(script.stages, [&](auto& stage) { return isDue(boss, stage); });
    return std::max<size_t>(reachedCount, 1) - 1;
  }

  void continueStages(Monster& boss, Battle& battle, const Player& enemy) {
    auto* next = battle.nextStage();
    if (next && isDue(boss, *next) && battle.phase == Battle::fighting && !battle.owesMove) {
      ++battle.begunStages;
      beginStage(boss, battle, enemy, *next);
      next = battle.nextStage();
    }
    int minPercent = next && next->move ? next->healthPercent : 0;
    boss.minHp = static_cast<int>(int64_t{boss.powers.maxHP} * minPercent / 100);
  }

  void beginStage(Monster& boss, Battle& battle, const Player& enemy, const BossStage& stage) {
    for (auto& [id, player] : boss.zone->players)
      if (isInView(player->place, boss.place)) sendStageWords(boss, *player, stage.words);
    battle.owesMove = stage.move.has_value();
    if (stage.helperId) callHelpers(boss, battle, stage.helperId);
    if (stage.restMs == 0) return;
    constexpr int64_t MIN_REST_MS = 1500;                              // because the text often says that the boss rests
    double restedPart = battle.owesMove ? 1 : 2 - boss.enemyStrength;  // it shows such a stage anyway
    auto restMs = std::max(MIN_REST_MS, static_cast<int64_t>(stage.restMs * restedPart));
    world.monsters.holdStill(boss, restMs);
    battle.restsUntilMs = world.nowMs + restMs;
    if (stage.leapsAway) leapAway(boss, enemy);
  }

  // Whoever has just made the boss miss reads first that it is time to strike back.
  void sendStageWords(const Monster& boss, Player& player, BossWords words) {
    constexpr int64_t ADVICE_MS = 1200;
    if (!boss.hasBuff(Fight::DAZED)) return sendWords(player, words);
    world.runAfter(ADVICE_MS, [this, playerId = player.id, bossId = boss.id, words] {
      auto* reader = world.player(playerId);
      auto* speaker = reader && reader->zone ? findIn(reader->zone->monsters, bossId) : nullptr;
      if (speaker && speaker->isAlive()) sendWords(*reader, words);
    });
  }

  void callHelpers(Monster& boss, Battle& battle, int helperId) {
    auto* row = allTemplates::monsterTemplateList->getTemplate(helperId);
    if (!row) return;
    for (int offset : {-HELPER_DISTANCE, HELPER_DISTANCE}) {
      auto& helper = world.monsters.spawn(*boss.zone, *row, {boss.place.x + offset, boss.place.y});
      helper.targetId = boss.targetId;
      battle.helpers.push_back(static_cast<int>(helper.id));
      world.sendToViewers(helper, MessageType::MAP_MONSTER_INFO_UPDATE, {{world.sight.describe(helper)}});
    }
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
    world.sendToViewers(boss, MessageType::PLAYER_JUMP, {boss.id, boss.kind, JUMP_KIND, landing});
    boss.place = landing;
    boss.leaptAtMs = world.nowMs;
    boss.walk.path = {landing};
  }

  // Moves

  void continueMove(Monster& boss, Battle& battle, const Player& enemy) {
    bool isResting = world.nowMs < battle.restsUntilMs;
    if (isResting || (world.nowMs < battle.phaseEndsAtMs && !movesEarly(boss, battle))) return;
    switch (battle.phase) {
      case Battle::fighting: return windUp(boss, battle, enemy);
      case Battle::windingUp: return battle.move.kind == BossMove::leap ? leap(boss, battle) : strikePlaces(boss, battle);
      case Battle::leaping: return strikePlaces(boss, battle);
    }
  }

  // Heroes who come to a boss map or into a dungeon may be far stronger than the boss. So there, it makes its first move when it has lost a
  // quarter of its health, if not before. A boss that was wounded already when it appeared waits for a blow, because the clients of those
  // who have just arrived do not show the map yet. A boss that has missed a strong enemy moves again when it has lost the next quarter.
  bool movesEarly(const Monster& boss, const Battle& battle) const {
    bool isAwaited = battle.owesMove && (battle.hasMissed || boss.hp <= boss.minHp);
    if (battle.phase == Battle::fighting && isAwaited) return true;
    constexpr int64_t APPEARANCE_MS = 1000;  // until the clients show a boss that comes with its wave; before, its marks would be missing
    bool isShown = world.nowMs >= battle.beganAtMs + APPEARANCE_MS;
    bool isFirstMove = battle.moveCount == 0 && isShown && !Fight::isOrdinaryMap(*boss.zone);
    bool triesAgain = battle.hasMissed && boss.enemyStrength > 1;
    bool canMoveEarly = battle.phase == Battle::fighting && !boss.attackerIds.empty() && (isFirstMove || triesAgain);
    if (!canMoveEarly) return false;
    return boss.hp < boss.powers.maxHP - boss.powers.maxHP / 4 * (battle.moveCount + 1);
  }

  static BossMove nextMove(const Battle& battle) {
    if (auto* stage = battle.stage(); stage && stage->move) return *stage->move;
    auto& moves = battle.script->moves;
    return moves[battle.moveCount % moves.size()];
  }

  void windUp(Monster& boss, Battle& battle, const Player& enemy) {
    battle.move = nextMove(battle);
    auto& move = battle.move;
    battle.phase = Battle::windingUp;
    ++battle.moveCount;
    bool isStorm = move.kind == BossMove::storm;
    if (isStorm) battle.refuge = chooseRefuge(boss, enemy, move, battle.refuge);
    if (isStorm && !move.refugeId) leapTo(boss, battle.refuge);
    battle.phaseEndsAtMs = world.nowMs + WIND_UP_MS;
    battle.places = isStorm ? placesAround(battle.refuge) : choosePlaces(world, boss, enemy, move);
    battle.unwarnedIds.clear();
    world.monsters.holdStill(boss, WIND_UP_MS + LEAP_DURATION_MS);
    sendWindUp(boss, WIND_UP_MS);
    if (isStorm) hideSpots(boss, battle);
    showMarks(boss, battle);
    warnPlayers(boss, battle);
  }

  // Until the storm is over. Whoever taps the refuge would otherwise begin to gather what stands there, and stop outside. What others are
  // gathering stays.
  void hideSpots(const Monster& boss, const Battle& battle) {
    constexpr int TAP_DISTANCE = 160;
    auto isNeeded = [&](int spotId) {
      return std::ranges::any_of(boss.zone->players, [&](auto& entry) {
        auto& [id, player] = entry;
        return player->gatheredSpotId == spotId && !isFighting(boss, *player);
      });
    };
    for (auto& [id, spot] : boss.zone->spots) {
      bool isInTheWay = spot.place != battle.refuge && distance(spot.place, battle.refuge) < TAP_DISTANCE;
      if (!isInTheWay || spot.respawnsAtMs || isNeeded(id)) continue;
      spot.respawnsAtMs = battle.phaseEndsAtMs;
      world.sendToViewers(*boss.zone, spot.place, MessageType::MAP_COLLECT_UPDATE, {{world.sight.describe(spot)}});
    }
  }

  // Only those who fight get it, because it ends the gathering of whoever gets it.
  void sendWindUp(const Monster& boss, int64_t durationMs) {
    TargetAttackedWaiting message{.kind = boss.kind, .roleId = boss.id, .state = boss.state, .durationMs = static_cast<int>(durationMs)};
    for (auto& [id, player] : boss.zone->players) {
      bool isConcerned = player->id == boss.targetId || (player->state & RoleState::fighting) || durationMs == 0;
      if (isConcerned && player->isOnMap && isInView(player->place, boss.place))
        player->send(MessageType::TARGET_ATTACKED_WAITING, message);
    }
  }

  void showMarks(Monster& boss, const Battle& battle) {
    auto showMark = [&](int skillId, MapPoint place) {
      if (auto* mark = allTemplates::skillTemplateList->getTemplate(skillId)) world.fight.strike({boss, *mark}, {}, place);
    };
    for (MapPoint place : battle.places) showMark(battle.move.kind == BossMove::shockwave ? WIDE_MARK_SKILL_ID : MARK_SKILL_ID, place);
    if (battle.move.kind == BossMove::storm) showMark(REFUGE_MARK_SKILL_ID, battle.refuge);
  }

  void warnPlayers(const Monster& boss, const Battle& battle) {
    auto& move = battle.move;
    auto* skill = skillOf(move);
    std::string deed = move.kind == BossMove::leap || !skill ? "跃起" : "施展" + skill->name;
    std::string refuge = "开";
    if (move.kind == BossMove::storm) refuge = move.refugeId ? "到灯下" : "到它身边";
    for (auto* player : playersIn(boss, battle.places, move))
      world.showTip(*player, boss.row->name + "即将" + deed + "，快躲" + refuge + "！");
  }

  static const SkillTemplateInfo* skillOf(const BossMove& move) {
    auto* skill = allTemplates::skillTemplateList->getTemplate(move.skillId);
    return skill ? skill : Fight::basicAttackOf(CareerType::careerNone);
  }

  void leap(Monster& boss, Battle& battle) {
    battle.phase = Battle::leaping;
    battle.phaseEndsAtMs = world.nowMs + LEAP_DURATION_MS;
    leapTo(boss, battle.places.back());
  }

  // Ends the move. Whoever stands in two of the places is hit only once.
  void strikePlaces(Monster& boss, Battle& battle) {
    battle.phase = Battle::fighting;
    battle.owesMove = false;
    battle.phaseEndsAtMs = world.nowMs + MIN_MOVE_INTERVAL_MS + MIN_MOVE_INTERVAL_MS * boss.hp / boss.powers.maxHP;
    int skillLevel = isOnWorldBossMap(boss) ? WORLD_BOSS_MOVE_SKILL_LEVEL : MOVE_SKILL_LEVEL;
    std::set<Player*> hitPlayers;
    for (MapPoint place : battle.places) {
      std::vector<Fighter*> targets;
      for (auto* player : playersIn(boss, {place}, battle.move))
        if (!battle.unwarnedIds.contains(player->id) && hitPlayers.insert(player).second) targets.push_back(player);
      if (auto* skill = skillOf(battle.move)) world.fight.strike({boss, *skill, skillLevel, minDamagePercent(boss)}, targets, place);
    }
    battle.hasMissed = hitPlayers.empty();
    if (battle.hasMissed) daze(boss);
    for (auto* player : hitPlayers)
      if (player->isAlive() && player->hasBuff(Fight::WOUNDED)) world.showTip(*player, "身受重创，疗伤只恢复一成！");
  }

  static bool isOnWorldBossMap(const Monster& boss) { return MapTemplateList::isWorldBossMap(boss.zone->mapId); }

  // A move costs at least a fifth of the health, so that neither armour nor healing replaces stepping aside. Where many attack a boss, it
  // strikes too many places for that.
  static int minDamagePercent(const Monster& boss) {
    constexpr int CROSS_BOSS_MAP_ID = 9103, BASE_PERCENT = 20;
    bool hasManyAttackers = isOnWorldBossMap(boss) || boss.zone->mapId == CROSS_BOSS_MAP_ID;
    return hasManyAttackers || boss.level < MIN_HEAVY_LEVEL ? 0 : BASE_PERCENT;
  }

  void daze(Monster& boss) {
    world.monsters.holdStill(boss, DAZE_MS);
    world.fight.addBuff(boss, Fight::DAZED, DAZE_MS);
    for (auto& [id, player] : boss.zone->players)
      if (isFighting(boss, *player) && isInView(player->place, boss.place)) adviseToStrike(boss, *player);
  }

  // The advice stands below the fight, where it covers neither the boss nor the damage. Among several enemies, the attack button might
  // strike another one, so the player is told to tap the boss itself.
  static void adviseToStrike(const Monster& boss, Player& player) {
    constexpr int ATTACK_BUTTON_TEXT_ID = 720102, TAP_BOSS_TEXT_ID = 720103;
    bool hasOtherEnemies = std::ranges::any_of(boss.zone->monsters, [&](auto& entry) {
      auto& [id, monster] = entry;
      return id != boss.id && monster.isAlive() && monster.targetId == player.id;
    });
    sendWords(player, {hasOtherEnemies ? TAP_BOSS_TEXT_ID : ATTACK_BUTTON_TEXT_ID});
  }

  BossVisitors& visitors_ = world.feature<BossVisitors>();
};

}  // namespace

void Features::addBossMoves(World& world) { world.feature<BossMoves>(); }

}  // namespace sandbox
