// Special moves of bosses. They wind up, and marks on the ground show where they will strike, so that the player has time to step aside.
// Then they leap to the place where their enemy stood, or cast a spell, or a storm that spares only one place. Whoever is hit can hardly
// heal for a while. A boss that hits nobody is dazed for a moment and takes triple damage, so that stepping aside makes the fight shorter.
// The less health bosses have left, the sooner they strike again. In several stages they speak, rest and call helpers, who leave when the
// fight is over. Against a hero who has trained more than the story asks for, they try again even sooner after a miss, and rest less,
// because they would die otherwise before they have shown their moves. A player whom they have defeated revives nearby and finds them as
// wounded as before, even days later.
#include <cmath>
#include <set>

#include "data/static/hero/skill_template.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/daily.h"
#include "protocol/fight.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "sandbox/saved_data.h"
#include "sandbox/server/store.h"
#include "sandbox/still_in.h"
#include "sandbox/tasks/quests.h"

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
    {8004, {{100, 720170, 2500}, {75, 720171, 2500}, {45, 720172, 2500}, {20, 720181, 2500}, {8, 720174, 6000}}},
    // World bosses
    {11401, {{50, 720201}}},                                  // 赤炎狼王
    {11402, {{50, 720202}}},                                  // 碧水蛟王
    {11403, {{50, 720203, 4000}}},                            // 金毛狮王
    {11404, {{70, 720204, 0, 7003}, {35, 720204, 0, 7003}}},  // 血魔王
    {11405, {{50, 720205, 5000}}},                            // 玄铁牛王
    {11406, {{50, 720206}}},                                  // 紫翼凤王
    {11407, {{50, 720207, 0, 8001}}},                         // 雪岭熊王
    {11408, {{70, 720208, 0, 8003}, {35, 720208, 0, 8003}}},  // 黑龙王
    // Elite bosses
    {11411, {{50, 720211, 0, 5003}}},  // 黑风盗首领
    {11412, {{50, 720212, 0, 5002}}},  // 青蟒王
    {11414, {{50, 720214, 0, 4003}}},  // 白骨僵尸王
    // Kings of demon dungeons
    {20001, {{50, 720221, 3000}}},  // 黑羽鹰王
    {20002, {{50, 720222, 2500}}},  // 苍狼王
    {20010, {{50, 720222, 2500}}},  // 苍狼王
    {20008, {{50, 720223, 4000}}},  // 金角牛王
    {20009, {{50, 720224}}},        // 千年树王
};

struct BossMove {
  // To the enemy's place; on marked places; in a wide circle around the boss; everywhere but in one place
  enum Kind { leap, spell, shockwave, storm };
  Kind kind = leap;
  int skillId = 0;     // a row of assets/tables/bosses/skill.txt; 0 = a basic attack
  int placeCount = 1;  // the first place is the enemy's, the others are those of other players, or random ones nearby
  int refugeId = 0;    // what stands where a storm does not strike, as a row of a collect.txt; 0 = the boss itself
};

constexpr int FIRE = 9111, THUNDER = 9112, QUAKE = 9113, WATER = 9114, POISON = 9115, SHADOW = 9116;
constexpr int ROAR = 9121, BLIZZARD = 9122, STORM = 9123;  // shockwaves
constexpr int MIASMA = 9131, NIGHT = 9132;                 // storms

// Bosses without a row here leap and strike as usual.
const std::map<int, BossMove> MOVES_BY_BOSS = {
    {2005, {BossMove::spell, QUAKE}},          // 野猪王
    {4004, {BossMove::spell, SHADOW}},         // 僵尸王
    {5004, {BossMove::shockwave, ROAR}},       // 竹海熊王
    {6004, {BossMove::spell, WATER}},          // 青蛟王
    {7004, {BossMove::leap, FIRE}},            // 赤炎魔王
    {11401, {BossMove::leap, FIRE}},           // 赤炎狼王
    {11402, {BossMove::spell, WATER, 3}},      // 碧水蛟王
    {11403, {BossMove::shockwave, ROAR}},      // 金毛狮王
    {11404, {BossMove::spell, SHADOW, 5}},     // 血魔王
    {11405, {BossMove::leap, QUAKE}},          // 玄铁牛王
    {11406, {BossMove::spell, FIRE, 5}},       // 紫翼凤王
    {11407, {BossMove::shockwave, BLIZZARD}},  // 雪岭熊王
    {11408, {BossMove::spell, THUNDER, 7}},    // 黑龙王
    {11412, {BossMove::spell, POISON}},        // 青蟒王
    {11413, {BossMove::spell, POISON, 4}},     // 毒菇王
    {11414, {BossMove::spell, SHADOW}},        // 白骨僵尸王
    {11415, {BossMove::shockwave, ROAR}},      // 赤岩石王
    {11416, {BossMove::shockwave, STORM}},     // 夜蝠王
    {11417, {BossMove::spell, THUNDER, 3}},    // 金鹿王
    {11418, {BossMove::spell, SHADOW, 4}},     // 紫魂鬼王
    {11421, {BossMove::spell, THUNDER, 5}},    // 青龙王
    {11423, {BossMove::spell, FIRE, 5}},       // 赤凤王
    // The newcomer's dungeons
    {19903, {BossMove::spell, FIRE}},    // 火羽魔王
    {19904, {}},                         // 守剑石傀
    {19905, {BossMove::spell, SHADOW}},  // 噬灵巫师
    // The expedition, the material dungeon and other dungeons
    {10801, {BossMove::spell, FIRE}},          // 赤狐王
    {10802, {}},                               // 苍狼王
    {10803, {BossMove::leap, QUAKE}},          // 金角牛王
    {10804, {BossMove::spell, WATER, 3}},      // 碧鳞蛟王
    {10805, {}},                               // 黑羽鹰王
    {10806, {BossMove::spell, QUAKE, 6}},      // 千年树王
    {10807, {BossMove::leap, QUAKE}},          // 玄冰熊王
    {10808, {BossMove::spell, SHADOW, 3}},     // 幽冥鬼王
    {10809, {BossMove::spell, FIRE, 4}},       // 炎麒麟王
    {102020, {BossMove::leap, QUAKE}},         // 金甲石王
    {20001, {BossMove::shockwave, STORM}},     // 黑羽鹰王
    {20003, {BossMove::spell, FIRE, 4}},       // 炎麒麟王
    {20004, {BossMove::shockwave, BLIZZARD}},  // 玄冰熊王
    {20005, {BossMove::spell, WATER, 3}},      // 碧鳞蛟王
    {20006, {BossMove::spell, FIRE, 2}},       // 九尾狐王
    {20007, {BossMove::spell, SHADOW, 3}},     // 幽冥鬼王
    {20008, {BossMove::leap, QUAKE}},          // 金角牛王
    {20009, {BossMove::spell, QUAKE, 6}},      // 千年树王
    {20011, {BossMove::spell, FIRE, 4}},       // 九尾狐王
    {20012, {BossMove::spell, WATER, 5}},      // 碧鳞蛟王
    {20013, {BossMove::spell, SHADOW, 5}},     // 幽冥鬼王
    {20014, {BossMove::spell, FIRE, 6}},       // 炎麒麟王
    {102013, {BossMove::leap, THUNDER}},       // 金麒麟王
    {102007, {BossMove::spell, SHADOW, 3}},    // 紫魔王
    {102003, {BossMove::spell, FIRE, 4}},      // 赤龙王
    // The guild dungeons: not all, because each boss comes as soon as the one before is dead
    {16117, {BossMove::leap, QUAKE}},     // 金毛狮王
    {900109, {BossMove::leap, QUAKE}},    // 啸天金虎王
    {16213, {BossMove::spell, WATER}},    // 碧鳞蛟王
    {16215, {BossMove::leap, QUAKE}},     // 玄铁牛王
    {16217, {BossMove::spell, THUNDER}},  // 黑龙王
    {900209, {BossMove::spell, WATER}},   // 翻江紫龙王
    {16313, {BossMove::spell, SHADOW}},   // 幽冥鬼王
    {16315, {BossMove::leap, QUAKE}},     // 石魔王
    {16317, {BossMove::spell, FIRE}},     // 炎麒麟王
    {900309, {BossMove::spell, SHADOW}},  // 吞天黑魔王
};

// Some bosses alternate between two moves.
const std::map<int, BossMove> SECOND_MOVES_BY_BOSS = {{7004, {BossMove::leap, FIRE, 4}}};

// The white dragon has a move of its own in each stage: heroes flee from it, then to it, and at last to the lamps on the mountain path. A
// stage ends only after its move, and no blow takes health of the next one. So the strongest heroes see them all, too.
constexpr int PATH_LAMP = 1017;
const BossMove LAMP_STORM{BossMove::storm, NIGHT, 1, PATH_LAMP};
const std::map<int, std::vector<BossMove>> MOVES_BY_STAGE = {
    {8004, {{BossMove::spell, THUNDER, 3}, {BossMove::storm, MIASMA}, LAMP_STORM, LAMP_STORM, LAMP_STORM}}};

// What a boss says when it dies, as a description. People quote it later in the story, so everybody for whom the death counts reads it.
const std::map<int, int> LAST_WORDS_BY_BOSS = {{7004, 720164}, {8004, 720173}, {11414, 720180}};

// The white dragon fights in its sleep against heroes who have ended its watch. They read these texts in place of the usual ones.
const std::map<int, int> DREAM_TEXTS = {{720170, 720175}, {720171, 720176}, {720172, 720177},
                                        {720181, 720177}, {720174, 720178}, {720173, 720179}};

void sendWords(Player& player, int textId, bool isDream) {
  auto* dreamTextId = isDream ? findIn(DREAM_TEXTS, textId) : nullptr;
  player.send(MessageType::SCENE_WORD_SHOW, {.textId = dreamTextId ? *dreamTextId : textId});
}

void sendWords(Player& player, int textId) { sendWords(player, textId, player.hero.hasMetGoals(Quests::DRAGON_QUEST)); }

}  // namespace

class BossMoves : public Feature {
 public:
  using Feature::Feature;

 private:
  static constexpr int64_t FIRST_MOVE_DELAY_MS = 3000, MIN_MOVE_INTERVAL_MS = 7000, WIND_UP_MS = 2000, LEAP_DURATION_MS = 300,
                           DAZE_MS = 3000;
  static constexpr int HIT_RANGE = 116, SHOCKWAVE_RANGE = 197;  // px to the left and right, as the marks on the ground are drawn
  static constexpr double MARK_HEIGHT = 74.0 / 116;             // of a mark, in relation to its width
  static constexpr int HELPER_DISTANCE = 130;                   // px
  static constexpr auto JUMP_KIND = JumpType::arc;              // the animation that the client shows
  // The level makes a move twice as strong as a basic attack. World bosses bite hard enough.
  static constexpr int MOVE_SKILL_LEVEL = 6, WORLD_BOSS_MOVE_SKILL_LEVEL = 1;
  static constexpr int MIN_HEAVY_LEVEL = 24;  // of bosses with heavy moves, see minDamagePercent()
  static constexpr int REFUGE_MARK_SKILL_ID = 9100, MARK_SKILL_ID = 9101, WIDE_MARK_SKILL_ID = 9102;  // only marks on the ground

  struct Battle {
    enum { fighting, windingUp, leaping } phase = fighting;
    int64_t phaseEndsAtMs = 0;
    BossMove move;                  // the latest one
    std::vector<MapPoint> places;   // where the boss will strike
    MapPoint refuge;                // the only place that its latest storm has spared
    std::set<int64_t> unwarnedIds;  // players who came after the marks were shown; the move does not hit them
    int64_t restsUntilMs = 0;
    int moveCount = 0;
    bool hasMissed = false;  // with its last move
    size_t nextStage = 0;
    bool owesMove = false;  // the one of its stage
    int64_t enemyId = 0;
    std::vector<int> helpers;
  };

  static Battle* battleOf(Monster& boss) { return std::any_cast<Battle>(&boss.battle); }

  // Auto-fight must win the story, although it does not step aside. So the kings with heavy moves have weaker basic attacks.
  void onMapCreated(Zone& zone) override {
    constexpr int ATTACK_PERCENT = 40;
    if (!Fight::isOrdinaryMap(zone)) return;
    for (auto& [id, monster] : zone.monsters)
      if (monster.row->isBoss && monster.level >= MIN_HEAVY_LEVEL) monster.powers.attack = monster.powers.attack * ATTACK_PERCENT / 100;
  }

  void stepMap(Zone& zone) override {
    for (auto& [id, boss] : stillIn(zone.monsters)) {
      int bossId = boss.row->monsterId;
      if (!STAGES_BY_BOSS.contains(bossId) && !MOVES_BY_BOSS.contains(bossId)) continue;
      if (auto* enemy = findEnemy(zone, boss)) continueBattle(boss, *enemy);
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

  static bool isDue(const Monster& boss, const BossStage& stage) {
    return int64_t{boss.hp} * 100 <= int64_t{boss.powers.maxHP} * stage.healthPercent;
  }

  void beginBattle(Monster& boss, const Player& enemy) {
    restoreWounds(boss, enemy);
    boss.battle = Battle{.phaseEndsAtMs = world.nowMs + FIRST_MOVE_DELAY_MS, .nextStage = latestStage(boss)};
  }

  // A boss that is wounded already begins with the latest stage that it has reached.
  static size_t latestStage(const Monster& boss) {
    size_t reachedCount =
        std::ranges::count_if(valueAt(STAGES_BY_BOSS, boss.row->monsterId), [&](auto& stage) { return isDue(boss, stage); });
    return std::max<size_t>(reachedCount, 1) - 1;
  }

  // The hero whom it has defeated may come back with others, who strike first.
  void onMonsterHit(Monster& boss, Player& attacker, int) override {
    auto* battle = battleOf(boss);
    if (battle && restoreWounds(boss, attacker)) battle->nextStage = std::max(battle->nextStage, latestStage(boss));
  }

  void continueBattle(Monster& boss, Player& enemy) {
    auto stages = valueAt(STAGES_BY_BOSS, boss.row->monsterId);
    if (!battleOf(boss)) beginBattle(boss, enemy);
    auto& battle = *battleOf(boss);
    bool hasNewEnemy = std::exchange(battle.enemyId, enemy.id) != enemy.id;
    bool isKing = boss.level >= MIN_HEAVY_LEVEL && Fight::isOrdinaryMap(*boss.zone);
    if (hasNewEnemy && isKing) boss.enemyStrength = Monsters::strengthAgainst(boss, enemy);
    for (int id : battle.helpers) {
      auto& helper = boss.zone->monsters.at(id);
      if (helper.targetId || (hasNewEnemy && helper.isAlive())) helper.targetId = enemy.id;
    }
    bool isStageDue = battle.nextStage < stages.size() && isDue(boss, stages[battle.nextStage]);
    bool canBeginStage = battle.phase == Battle::fighting && !battle.owesMove;
    bool showsAllStages = MOVES_BY_STAGE.contains(boss.row->monsterId);
    if (boss.hasBuff(Fight::DAZED) && !(showsAllStages && isStageDue)) return;
    if (isStageDue && canBeginStage) beginStage(boss, battle, enemy, stages[battle.nextStage++]);
    int minPercent = showsAllStages && battle.nextStage < stages.size() ? stages[battle.nextStage].healthPercent : 0;
    boss.minHp = static_cast<int>(int64_t{boss.powers.maxHP} * minPercent / 100);
    bool isResting = world.nowMs < battle.restsUntilMs;
    if (isResting || (world.nowMs < battle.phaseEndsAtMs && !movesEarly(boss, battle))) return;
    if (battle.phase == Battle::fighting) battle.move = nextMove(boss, battle);
    auto& move = battle.move;
    switch (battle.phase) {
      case Battle::fighting: return windUp(boss, battle, enemy, move);
      case Battle::windingUp: return move.kind == BossMove::leap ? leap(boss, battle) : strikePlaces(boss, battle, move);
      case Battle::leaping: return strikePlaces(boss, battle, move);
    }
  }

  static BossMove nextMove(const Monster& boss, const Battle& battle) {
    if (auto* moves = findIn(MOVES_BY_STAGE, boss.row->monsterId)) return moves->at(battle.nextStage - 1);
    auto* secondMove = battle.moveCount % 2 == 1 ? findIn(SECOND_MOVES_BY_BOSS, boss.row->monsterId) : nullptr;
    return secondMove ? *secondMove : valueAt(MOVES_BY_BOSS, boss.row->monsterId);
  }

  // Heroes who come to a boss map or into a dungeon may be far stronger than the boss. So there, it makes its first move when it has lost a
  // quarter of its health, if not before. A boss that was wounded already when it appeared waits for a blow, because the clients of those
  // who have just arrived do not show the map yet. With a strong enemy, a boss that has missed moves again when the next quarter is lost.
  bool movesEarly(const Monster& boss, const Battle& battle) const {
    bool isAwaited = battle.owesMove && (battle.hasMissed || boss.hp <= boss.minHp);
    if (battle.phase == Battle::fighting && isAwaited) return true;
    constexpr int64_t APPEARANCE_MS = 1000;  // until the clients show a boss that comes with its wave; before, its marks would be missing
    bool isShown = world.nowMs >= battle.phaseEndsAtMs - FIRST_MOVE_DELAY_MS + APPEARANCE_MS;
    bool isFirstMove = battle.moveCount == 0 && isShown && !Fight::isOrdinaryMap(*boss.zone);
    bool triesAgain = battle.hasMissed && boss.enemyStrength > 1;
    bool canMoveEarly = battle.phase == Battle::fighting && !boss.attackerIds.empty() && (isFirstMove || triesAgain);
    if (!canMoveEarly) return false;
    return boss.hp < boss.powers.maxHP - boss.powers.maxHP / 4 * (battle.moveCount + 1);
  }

  // Whoever has just made the boss miss reads first that it is time to strike back.
  void sendStageWords(const Monster& boss, Player& player, int textId) {
    constexpr int64_t ADVICE_MS = 1200;
    if (!boss.hasBuff(Fight::DAZED)) return sendWords(player, textId);
    world.runAfter(ADVICE_MS, [this, playerId = player.id, bossId = boss.id, textId] {
      auto* reader = world.player(playerId);
      auto* speaker = reader && reader->zone ? findIn(reader->zone->monsters, bossId) : nullptr;
      if (speaker && speaker->isAlive()) sendWords(*reader, textId);
    });
  }

  void beginStage(Monster& boss, Battle& battle, const Player& enemy, const BossStage& stage) {
    for (auto& [id, player] : boss.zone->players)
      if (isInView(player->place, boss.place)) sendStageWords(boss, *player, stage.textId);
    battle.owesMove = MOVES_BY_STAGE.contains(boss.row->monsterId);
    if (stage.helperId) callHelpers(boss, battle, stage.helperId);
    if (stage.restMs == 0) return;
    constexpr int64_t MIN_REST_MS = 1500;                              // because the text often says that the boss rests
    double restedPart = battle.owesMove ? 1 : 2 - boss.enemyStrength;  // it shows all its stages anyway
    auto restMs = std::max(MIN_REST_MS, static_cast<int64_t>(stage.restMs * restedPart));
    world.monsters.holdStill(boss, restMs);
    battle.restsUntilMs = world.nowMs + restMs;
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
    world.sendToViewers(boss, MessageType::PLAYER_JUMP, {boss.id, boss.kind, JUMP_KIND, landing});
    boss.place = landing;
    boss.leaptAtMs = world.nowMs;
    boss.walk.path = {landing};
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

  void windUp(Monster& boss, Battle& battle, const Player& enemy, const BossMove& move) {
    battle.phase = Battle::windingUp;
    ++battle.moveCount;
    bool isStorm = move.kind == BossMove::storm;
    if (isStorm) battle.refuge = chooseRefuge(boss, enemy, move, battle.refuge);
    if (isStorm && !move.refugeId) leapTo(boss, battle.refuge);
    battle.phaseEndsAtMs = world.nowMs + WIND_UP_MS;
    battle.places = isStorm ? placesAround(battle.refuge) : choosePlaces(boss, enemy, move);
    battle.unwarnedIds.clear();
    world.monsters.holdStill(boss, WIND_UP_MS + LEAP_DURATION_MS);
    sendWindUp(boss, WIND_UP_MS);
    if (auto* mark = allTemplates::skillTemplateList->getTemplate(move.kind == BossMove::shockwave ? WIDE_MARK_SKILL_ID : MARK_SKILL_ID))
      for (MapPoint place : battle.places) world.fight.strike(boss, {}, *mark, 1, place);
    auto* refugeMark = allTemplates::skillTemplateList->getTemplate(REFUGE_MARK_SKILL_ID);
    if (isStorm && refugeMark) world.fight.strike(boss, {}, *refugeMark, 1, battle.refuge);
    auto* skill = skillOf(move);
    std::string deed = move.kind == BossMove::leap || !skill ? "跃起" : "施展" + skill->name;
    std::string refuge = !isStorm ? "开" : move.refugeId ? "到灯下" : "到它身边";
    for (auto* player : playersIn(boss, battle.places, rangeOf(move)))
      world.showTip(*player, boss.row->name + "即将" + deed + "，快躲" + refuge + "！");
  }

  static const SkillTemplateInfo* skillOf(const BossMove& move) {
    auto* skill = allTemplates::skillTemplateList->getTemplate(move.skillId);
    return skill ? skill : Fight::basicAttackOf(CareerType::careerNone);
  }

  static int rangeOf(const BossMove& move) { return move.kind == BossMove::shockwave ? SHOCKWAVE_RANGE : HIT_RANGE; }

  std::vector<MapPoint> choosePlaces(const Monster& boss, const Player& enemy, const BossMove& move) {
    constexpr int MAX_OFFSET = 240;
    if (move.kind == BossMove::shockwave) return {boss.place};
    std::vector<MapPoint> places{enemy.place};
    auto placeCount = static_cast<size_t>(move.placeCount);
    for (auto& [id, player] : boss.zone->players)
      if (player != &enemy && player->isAlive() && isInView(player->place, boss.place)) places.push_back(player->place);
    std::ranges::shuffle(places.begin() + 1, places.end(), world.random);  // otherwise it would always be the oldest heroes
    places.resize(std::min(places.size(), placeCount));
    while (places.size() < placeCount) places.push_back(world.randomPointNear(enemy.place, MAX_OFFSET, MAX_OFFSET));
    std::ranges::reverse(places);  // the boss turns to the last one
    return places;
  }

  // A refuge that the enemy can reach in time, but not without running. If it is the boss itself, this is its home or a place to the
  // right, because windows cover the left and the top of the screen. Lamps go out after a storm, and the boss covers those behind it.
  static MapPoint chooseRefuge(const Monster& boss, const Player& enemy, const BossMove& move, MapPoint latestRefuge) {
    constexpr int GOOD_DISTANCE = 240, LEAP_DISTANCE = 270;
    std::vector<MapPoint> refuges;
    if (!move.refugeId) refuges = {boss.home, {boss.home.x + LEAP_DISTANCE, boss.home.y}};
    for (auto& [id, spot] : boss.zone->spots)
      if (spot.row->templateId == move.refugeId && !spot.respawnsAtMs) refuges.push_back(spot.place);
    if (refuges.empty()) return boss.place;
    auto cost = [&](MapPoint refuge) {
      constexpr int BOSS_WIDTH = 150, BOSS_HEIGHT = 260, BAD_LAMP_COST = 1000;
      int rise = boss.place.y - refuge.y;
      bool isHidden = std::abs(refuge.x - boss.place.x) < BOSS_WIDTH && rise > 0 && rise < BOSS_HEIGHT;
      bool isBadLamp = move.refugeId && (isHidden || refuge == latestRefuge);
      return std::abs(distance(enemy.place, refuge) - GOOD_DISTANCE) + (isBadLamp ? BAD_LAMP_COST : 0);
    };
    return std::ranges::min(refuges, {}, cost);
  }

  // Marks side by side, as far as one can run, with a gap in their middle.
  static std::vector<MapPoint> placesAround(MapPoint refuge) {
    constexpr int ROW_HEIGHT = 128, ROWS = 3, COLUMNS = 2;  // in each direction
    std::vector<MapPoint> places;
    for (int row = -ROWS; row <= ROWS; ++row)
      for (int column = -COLUMNS; column <= COLUMNS; ++column)
        if (row || column) places.push_back({refuge.x + (2 * column + row % 2) * HIT_RANGE, refuge.y + row * ROW_HEIGHT});
    return places;
  }

  // The marks are flat ellipses, because the ground is seen from the side.
  static bool isInMark(MapPoint point, MapPoint middle, int range) {
    return std::hypot(point.x - middle.x, (point.y - middle.y) / MARK_HEIGHT) < range;
  }

  // Those who only hunt nearby are spared.
  static std::vector<Player*> playersIn(const Monster& boss, const std::vector<MapPoint>& places, int range) {
    std::vector<Player*> players;
    for (auto& [id, player] : boss.zone->players) {
      bool isInRange = std::ranges::any_of(places, [&](MapPoint place) { return isInMark(player->place, place, range); });
      if (player->isOnMap && player->isAlive() && isInRange && isFighting(boss, *player)) players.push_back(player);
    }
    return players;
  }

  void leap(Monster& boss, Battle& battle) {
    battle.phase = Battle::leaping;
    battle.phaseEndsAtMs = world.nowMs + LEAP_DURATION_MS;
    leapTo(boss, battle.places.back());
  }

  // Ends the move. Whoever stands in two of the places is hit only once.
  void strikePlaces(Monster& boss, Battle& battle, const BossMove& move) {
    battle.phase = Battle::fighting;
    battle.owesMove = false;
    battle.phaseEndsAtMs = world.nowMs + MIN_MOVE_INTERVAL_MS + MIN_MOVE_INTERVAL_MS * boss.hp / boss.powers.maxHP;
    int skillLevel = isWorldBoss(boss) ? WORLD_BOSS_MOVE_SKILL_LEVEL : MOVE_SKILL_LEVEL;
    std::set<Player*> hitPlayers;
    for (MapPoint place : battle.places) {
      std::vector<Fighter*> targets;
      for (auto* player : playersIn(boss, {place}, rangeOf(move)))
        if (!battle.unwarnedIds.contains(player->id) && hitPlayers.insert(player).second) targets.push_back(player);
      if (auto* skill = skillOf(move)) world.fight.strike(boss, targets, *skill, skillLevel, place, minDamagePercent(boss));
    }
    battle.hasMissed = hitPlayers.empty();
    if (battle.hasMissed) daze(boss);
    for (auto* player : hitPlayers)
      if (player->isAlive() && player->hasBuff(Fight::WOUNDED)) world.showTip(*player, "身受重创，疗伤只恢复一成！");
  }

  // A move costs at least a fifth of the health, so that neither armour nor healing replaces stepping aside. Where many attack a boss, it
  // strikes too many places for that.
  static int minDamagePercent(const Monster& boss) {
    constexpr int CROSS_BOSS_MAP_ID = 9103, BASE_PERCENT = 20;
    bool hasManyAttackers = isWorldBoss(boss) || boss.zone->mapId == CROSS_BOSS_MAP_ID;
    return hasManyAttackers || boss.level < MIN_HEAVY_LEVEL ? 0 : BASE_PERCENT;
  }

  void daze(Monster& boss) {
    world.monsters.holdStill(boss, DAZE_MS);
    world.fight.addBuff(boss, Fight::DAZED, DAZE_MS);
    for (auto& [id, player] : boss.zone->players)
      if (isFighting(boss, *player) && isInView(player->place, boss.place)) adviseToStrike(boss, *player);
  }

  static bool isFighting(const Monster& boss, const Player& player) {
    return player.id == boss.targetId || boss.attackerIds.contains(player.id);
  }

  // The advice stands below the fight, where it covers neither the boss nor the damage. Among several enemies, the attack button might
  // strike another one, so the player is told to tap the boss itself.
  static void adviseToStrike(const Monster& boss, Player& player) {
    constexpr int ATTACK_BUTTON_TEXT_ID = 720102, TAP_BOSS_TEXT_ID = 720103;
    bool hasOtherEnemies = std::ranges::any_of(boss.zone->monsters, [&](auto& entry) {
      auto& [id, monster] = entry;
      return id != boss.id && monster.isAlive() && monster.targetId == player.id;
    });
    sendWords(player, hasOtherEnemies ? TAP_BOSS_TEXT_ID : ATTACK_BUTTON_TEXT_ID);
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

  // Everybody fights the same world boss, so it recovers.
  static bool isWorldBoss(const Monster& boss) { return MapTemplateList::isWorldBossMap(boss.zone->mapId); }

  bool restoreWounds(Monster& boss, const Player& enemy) {  // returns false if it is as wounded already
    int lastHp = valueAt(lastHp_.read(enemy.id), boss.row->monsterId);
    if (lastHp == 0 || lastHp >= boss.hp) return false;
    boss.hp = lastHp;
    world.sendToViewers(boss, MessageType::TARGET_UPDATE_BLOOD, {boss.kind, boss.id, false, boss.hp});
    return true;
  }

  // Whoever is felled while only watching keeps the deeper wounds of an earlier fight.
  void rememberWounds(const Player& player, const Monster& boss) {
    int& lastHp = lastHp_[player.id][boss.row->monsterId];
    lastHp = lastHp == 0 ? boss.hp : std::min(lastHp, boss.hp);
  }

  // Dungeons decide themselves where heroes revive, also those on a public map.
  static bool isInDungeon(const Player& player) { return player.hero.backMapId != 0; }

  void onPlayerDied(Player& player, Fighter& killer) override {
    constexpr int REVIVAL_DISTANCE = 450;
    if (!player.session || isInDungeon(player)) return;
    player.revivalPlace.reset();  // of an earlier death after which the player revived in place
    for (auto& [id, monster] : player.zone->monsters) {
      bool hasFelled = &monster == &killer || monster.targetId == player.id;  // a move may also hit others than its target
      if (!hasFelled || !battleOf(monster)) continue;
      if (!isWorldBoss(monster)) rememberWounds(player, monster);
      MapPoint entry = world.travel.arrivalPlace(*player.zone);
      double ratio = std::min(1.0, REVIVAL_DISTANCE / std::max(1.0, distance(monster.home, entry)));
      player.revivalPlace = pointBetween(monster.home, entry, ratio);
    }
  }

  void onMapEntered(Player& player) override {
    constexpr int AFTER_DEFEAT_TEXT_ID = 720100, ON_ARRIVAL_TEXT_ID = 720101;
    for (auto& [id, monster] : player.zone->monsters) {
      auto* battle = battleOf(monster);
      if (!battle) continue;
      battle->unwarnedIds.insert(player.id);
      if (monster.targetId != player.id) continue;
      // A map stands still while nobody is there. So the boss's next move may be overdue, and a move that had begun has lost its marks.
      battle->phase = Battle::fighting;
      battle->restsUntilMs = std::max(battle->restsUntilMs, world.nowMs + FIRST_MOVE_DELAY_MS);
    }
    if (isInDungeon(player)) return;
    bool isRevived = player.revivalPlace.has_value();
    player.revivalPlace.reset();
    auto& lastHp = lastHp_.read(player.id);
    bool isNearVictor =
        std::ranges::any_of(player.zone->monsters, [&](auto& entry) { return lastHp.contains(entry.second.row->monsterId); });
    if (isRevived && isNearVictor) advise(player, AFTER_DEFEAT_TEXT_ID);
    else if (Fight::isBossMap(*player.zone)) advise(player, ON_ARRIVAL_TEXT_ID);
  }

  // Waits until the client shows the map, because the window of the defeat would cover the advice, and the new map would remove it. Says
  // nothing if others have killed the boss.
  void advise(const Player& player, int textId) {
    constexpr int64_t DELAY_MS = 1000;
    world.runAfter(DELAY_MS, [this, id = player.id, textId] {
      auto isLivingBoss = [](auto& entry) { return entry.second.row->isBoss && entry.second.isAlive(); };
      auto* advised = world.player(id);
      if (advised && advised->zone && std::ranges::any_of(advised->zone->monsters, isLivingBoss)) sendWords(*advised, textId);
    });
  }

  void onMonsterKilled(Monster& monster, Player&) override {
    for (auto& [id, boss] : monster.zone->monsters) {
      auto* battle = battleOf(boss);
      if (battle && contains(battle->helpers, monster.id)) monster.respawnsAtMs = NEVER;  // helpers do not respawn
    }
    if (!MapTemplateList::isJingyinBossMap(monster.zone->mapId)) return;
    for (int64_t id : world.store.heroIds())  // everybody fights the same elite boss, so its successor has no wounds for anybody
      if (lastHp_.read(id).contains(monster.row->monsterId)) lastHp_[id].erase(monster.row->monsterId);
  }

  void onDeed(Player& player, const Deed& deed) override {
    bool isKill = deed.kind == Deed::monsterKilled || deed.kind == Deed::monsterKilledByMate;
    int monsterId = static_cast<int>(deed.objectId);
    if (!isKill) return;
    if (lastHp_.read(player.id).contains(monsterId)) lastHp_[player.id].erase(monsterId);
    if (int textId = valueAt(LAST_WORDS_BY_BOSS, monsterId)) sendWords(player, textId, player.hero.hasDone(Quests::DRAGON_QUEST));
  }

  void endBattle(Monster& boss) {
    auto* battle = battleOf(boss);
    if (!battle) return;
    if (battle->phase == Battle::windingUp) sendWindUp(boss, 0);
    for (int id : battle->helpers) world.monsters.remove(*boss.zone, id);
    boss.battle.reset();
    boss.minHp = 0;
  }

  PerHero<std::map<int, int>> lastHp_{world, "woundedBosses"};  // by monster id: the boss's health when it defeated the player
};

void Features::addBossMoves(World& world) { world.feature<BossMoves>(); }

}  // namespace sandbox
