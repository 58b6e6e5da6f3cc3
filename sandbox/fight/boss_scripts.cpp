/*
 * Maps a monster id to the constant data that shapes a boss fight, and holds no state of a running
 * fight. Each row joins two things: the moves that the boss takes by turns, and the stages that
 * falling health opens, with their words, rests, helpers and sometimes a move of their own. One
 * lookup hands out a read-only row. The advice for heroes who were felled reads the same stages,
 * so a change to a storm stage here also changes what a revived player is told.
 */
#include "sandbox/fight/boss_scripts.h"

#include <map>

#include "engine/base/find.h"

namespace sandbox {

// The table is built on the first call and then stays for the rest of the program, so later calls
// cost one search in the map. A field that a row leaves out takes its default from the header:
// 3004 has no moves, so it gets the single default one, a leap with a basic attack to one place.
// Designated fields must keep the order of their declaration, or the row does not compile. Ids
// must be unique, because the map keeps one row per id and drops a second without any error. The
// order of the rows has no effect.
const BossScript* findBossScript(int monsterId) {
  using enum BossMove::Kind;
  // Skill ids, grouped by the kind of move that uses them: the rows below pair this first group
  // with leap and spell, the 912x group with shockwave and the 913x group with storm. STORM in
  // capitals is a skill for shockwaves and has nothing to do with the kind storm. Moves are filled
  // by position as kind, skill, places, refuge, so LAMP_STORM has to spell out its 1 to reach the
  // refuge. That refuge decides the advice after a defeat: with PATH_LAMP players read text
  // 720106, while the MIASMA storm leaves it at 0 and gives 720105.
  constexpr int FIRE = 9111, THUNDER = 9112, QUAKE = 9113, WATER = 9114, POISON = 9115, SHADOW = 9116;
  constexpr int ROAR = 9121, BLIZZARD = 9122, STORM = 9123;  // shockwaves
  constexpr int MIASMA = 9131, NIGHT = 9132;                 // storms
  constexpr int PATH_LAMP = 1017;
  constexpr BossMove LAMP_STORM{storm, NIGHT, 1, PATH_LAMP};
  static const std::map<int, BossScript> SCRIPTS = {
      // Kings of the story
      {2005, {.moves = {{spell, QUAKE}}, .stages = {{.healthPercent = 50, .words = {720110}, .restMs = 4000}}}},  // 野猪王
      // 白虎王
      {3004,
       {.stages = {{.healthPercent = 66, .words = {720120}, .restMs = 2500, .leapsAway = true},
                   {.healthPercent = 33, .words = {720121}, .restMs = 2500}}}},
      // 僵尸王
      {4004,
       {.moves = {{spell, SHADOW}},
        .stages = {{.healthPercent = 70, .words = {720130}, .helperId = 4003},
                   {.healthPercent = 35, .words = {720130}, .helperId = 4003}}}},
      // 竹海熊王
      {5004,
       {.moves = {{shockwave, ROAR}},
        .stages = {{.healthPercent = 66, .words = {720140}, .restMs = 2500, .leapsAway = true}, {.healthPercent = 33, .words = {720141}}}}},
      // 青蛟王
      {6004,
       {.moves = {{spell, WATER}},
        .stages = {{.healthPercent = 70, .words = {720150}, .helperId = 6002},
                   {.healthPercent = 35, .words = {720150}, .helperId = 6002}}}},
      // 赤炎魔王
      {7004,
       {.moves = {{leap, FIRE}, {leap, FIRE, 4}},
        .stages = {{.healthPercent = 100, .words = {720160}, .restMs = 4000},
                   {.healthPercent = 75, .words = {720161}, .restMs = 5000, .helperId = 7003},
                   {.healthPercent = 50, .words = {720162}, .restMs = 6000},
                   {.healthPercent = 25, .words = {720163}, .restMs = 5000, .helperId = 7003},
                   {.healthPercent = 8, .words = {720165}, .restMs = 7000}},
        .lastWords = {720164}}},
      // 白龙王: heroes flee from it, then to it, and at last to the lamps on the mountain path.
      {8004,
       {.stages = {{.healthPercent = 100, .words = {720170, 720175}, .restMs = 2500, .move = BossMove{spell, THUNDER, 3}},
                   {.healthPercent = 75, .words = {720171, 720176}, .restMs = 2500, .move = BossMove{storm, MIASMA}},
                   {.healthPercent = 45, .words = {720172, 720177}, .restMs = 2500, .move = LAMP_STORM},
                   {.healthPercent = 20, .words = {720181, 720177}, .restMs = 2500, .move = LAMP_STORM},
                   {.healthPercent = 8, .words = {720174, 720178}, .restMs = 6000, .move = LAMP_STORM}},
        .lastWords = {720173, 720179}}},
      // The newcomer's dungeons
      {19903, {.moves = {{spell, FIRE}}}},    // 火羽魔王
      {19904, {}},                            // 守剑石傀
      {19905, {.moves = {{spell, SHADOW}}}},  // 噬灵巫师
      // World bosses
      {11401, {.moves = {{leap, FIRE}}, .stages = {{.healthPercent = 50, .words = {720201}}}}},                       // 赤炎狼王
      {11402, {.moves = {{spell, WATER, 3}}, .stages = {{.healthPercent = 50, .words = {720202}}}}},                  // 碧水蛟王
      {11403, {.moves = {{shockwave, ROAR}}, .stages = {{.healthPercent = 50, .words = {720203}, .restMs = 4000}}}},  // 金毛狮王
      // 血魔王
      {11404,
       {.moves = {{spell, SHADOW, 5}},
        .stages = {{.healthPercent = 70, .words = {720204}, .helperId = 7003},
                   {.healthPercent = 35, .words = {720204}, .helperId = 7003}}}},
      {11405, {.moves = {{leap, QUAKE}}, .stages = {{.healthPercent = 50, .words = {720205}, .restMs = 5000}}}},            // 玄铁牛王
      {11406, {.moves = {{spell, FIRE, 5}}, .stages = {{.healthPercent = 50, .words = {720206}}}}},                         // 紫翼凤王
      {11407, {.moves = {{shockwave, BLIZZARD}}, .stages = {{.healthPercent = 50, .words = {720207}, .helperId = 8001}}}},  // 雪岭熊王
      // 黑龙王
      {11408,
       {.moves = {{spell, THUNDER, 7}},
        .stages = {{.healthPercent = 70, .words = {720208}, .helperId = 8003},
                   {.healthPercent = 35, .words = {720208}, .helperId = 8003}}}},
      // Elite bosses
      {11411, {.stages = {{.healthPercent = 50, .words = {720211}, .helperId = 5003}}}},                              // 黑风盗首领
      {11412, {.moves = {{spell, POISON}}, .stages = {{.healthPercent = 50, .words = {720212}, .helperId = 5002}}}},  // 青蟒王
      {11413, {.moves = {{spell, POISON, 4}}}},                                                                       // 毒菇王
      // 白骨僵尸王
      {11414, {.moves = {{spell, SHADOW}}, .stages = {{.healthPercent = 50, .words = {720214}, .helperId = 4003}}, .lastWords = {720180}}},
      {11415, {.moves = {{shockwave, ROAR}}}},    // 赤岩石王
      {11416, {.moves = {{shockwave, STORM}}}},   // 夜蝠王
      {11417, {.moves = {{spell, THUNDER, 3}}}},  // 金鹿王
      {11418, {.moves = {{spell, SHADOW, 4}}}},   // 紫魂鬼王
      // The bosses of several servers
      {11421, {.moves = {{spell, THUNDER, 5}}}},  // 青龙王
      {11423, {.moves = {{spell, FIRE, 5}}}},     // 赤凤王
      // VIP bosses
      {102003, {.moves = {{spell, FIRE, 4}}}},    // 赤龙王
      {102007, {.moves = {{spell, SHADOW, 3}}}},  // 紫魔王
      {102013, {.moves = {{leap, THUNDER}}}},     // 金麒麟王
      // Kings of demon dungeons
      {20001, {.moves = {{shockwave, STORM}}, .stages = {{.healthPercent = 50, .words = {720221}, .restMs = 3000}}}},  // 黑羽鹰王
      {20002, {.stages = {{.healthPercent = 50, .words = {720222}, .restMs = 2500}}}},                                 // 苍狼王
      {20003, {.moves = {{spell, FIRE, 4}}}},                                                                          // 炎麒麟王
      {20004, {.moves = {{shockwave, BLIZZARD}}}},                                                                     // 玄冰熊王
      {20005, {.moves = {{spell, WATER, 3}}}},                                                                         // 碧鳞蛟王
      {20006, {.moves = {{spell, FIRE, 2}}}},                                                                          // 九尾狐王
      {20007, {.moves = {{spell, SHADOW, 3}}}},                                                                        // 幽冥鬼王
      {20008, {.moves = {{leap, QUAKE}}, .stages = {{.healthPercent = 50, .words = {720223}, .restMs = 4000}}}},       // 金角牛王
      {20009, {.moves = {{spell, QUAKE, 6}}, .stages = {{.healthPercent = 50, .words = {720224}}}}},                   // 千年树王
      {20010, {.stages = {{.healthPercent = 50, .words = {720222}, .restMs = 2500}}}},                                 // 苍狼王
      {20011, {.moves = {{spell, FIRE, 4}}}},                                                                          // 九尾狐王
      {20012, {.moves = {{spell, WATER, 5}}}},                                                                         // 碧鳞蛟王
      {20013, {.moves = {{spell, SHADOW, 5}}}},                                                                        // 幽冥鬼王
      {20014, {.moves = {{spell, FIRE, 6}}}},                                                                          // 炎麒麟王
      // The expedition and other dungeons
      {10801, {.moves = {{spell, FIRE}}}},       // 赤狐王
      {10802, {}},                               // 苍狼王
      {10803, {.moves = {{leap, QUAKE}}}},       // 金角牛王
      {10804, {.moves = {{spell, WATER, 3}}}},   // 碧鳞蛟王
      {10805, {}},                               // 黑羽鹰王
      {10806, {.moves = {{spell, QUAKE, 6}}}},   // 千年树王
      {10807, {.moves = {{leap, QUAKE}}}},       // 玄冰熊王
      {10808, {.moves = {{spell, SHADOW, 3}}}},  // 幽冥鬼王
      {10809, {.moves = {{spell, FIRE, 4}}}},    // 炎麒麟王
      {102020, {.moves = {{leap, QUAKE}}}},      // 金甲石王
      // The guild dungeons: not all, because each boss comes as soon as the one before is dead
      {16117, {.moves = {{leap, QUAKE}}}},     // 金毛狮王
      {900109, {.moves = {{leap, QUAKE}}}},    // 啸天金虎王
      {16213, {.moves = {{spell, WATER}}}},    // 碧鳞蛟王
      {16215, {.moves = {{leap, QUAKE}}}},     // 玄铁牛王
      {16217, {.moves = {{spell, THUNDER}}}},  // 黑龙王
      {900209, {.moves = {{spell, WATER}}}},   // 翻江紫龙王
      {16313, {.moves = {{spell, SHADOW}}}},   // 幽冥鬼王
      {16315, {.moves = {{leap, QUAKE}}}},     // 石魔王
      {16317, {.moves = {{spell, FIRE}}}},     // 炎麒麟王
      {900309, {.moves = {{spell, SHADOW}}}},  // 吞天黑魔王
  };
  // Gives a pointer into the static table, so callers may keep it and must not delete it. They
  // must test it for null, as an id without a row, such as 11422, has no script; an empty row such
  // as 19904 still gives one, with the default move and no stages. Keep stages from high to low
  // percent, because adviceAgainst takes the last storm stage reached. For 8004 with 400 of 1000
  // health, 40000 <= 75000 picks the storm around the boss, then 40000 <= 45000 replaces it with
  // the lamps; in reverse order the wrong advice would win.
  return findIn(SCRIPTS, monsterId);
}

}  // namespace sandbox
