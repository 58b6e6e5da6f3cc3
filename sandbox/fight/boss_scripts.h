#pragma once
// What each boss shows in a fight: the moves that it announces, and the stages in which it speaks, rests and calls helpers. boss_moves.cpp
// plays them.
#include <cstdint>
#include <optional>
#include <vector>

namespace sandbox {

struct BossMove {
  // To the enemy's place; on marked places; in a wide circle around the boss; everywhere but in one place
  enum Kind { leap, spell, shockwave, storm };
  Kind kind = leap;
  int skillId = 0;     // a row of assets/tables/bosses/skill.txt; 0 = a basic attack
  int placeCount = 1;  // the first place is the enemy's, the others are those of other players, or random ones nearby
  int refugeId = 0;    // what stands where a storm does not strike, as a row of a collect.txt; 0 = the boss itself
};

struct BossWords {
  int textId = 0;       // a description; 0 = the boss says nothing
  int dreamTextId = 0;  // replaces it for heroes against whom the boss fights in its sleep; 0 = they read the same
};

struct BossStage {
  int healthPercent = 100;  // the stage begins when the boss has at most this much health left
  BossWords words;          // the players around read them
  int restMs = 0;           // during which the boss does not attack
  int helperId = 0;         // monster id; 0 = no helpers
  bool leapsAway = false;
  // Everybody sees a stage with a move of its own: no blow takes health of the stage before it begins, and the next stage waits for its
  // move.
  std::optional<BossMove> move;

  bool isReached(int hp, int maxHp) const { return int64_t{hp} * 100 <= int64_t{maxHp} * healthPercent; }
};

struct BossScript {
  std::vector<BossMove> moves = {BossMove{}};  // by turns, unless the stage has a move of its own
  std::vector<BossStage> stages;
  BossWords lastWords;  // people quote them later in the story, so everybody for whom the death counts reads them
};

const BossScript* findBossScript(int monsterId);  // nullptr for a boss that only has basic attacks

}  // namespace sandbox
