#pragma once
// Monster AI: monsters wander near their spawn point, fight back, die, drop loot and respawn.
#include "sandbox/feature.h"

namespace sandbox {

class Monsters : public Feature {
 public:
  using Feature::Feature;
  Monster& spawn(Zone& zone, const MonsterTemplateInfo& row, MapPoint home);  // does not tell the clients yet
  void remove(Zone& zone, int monsterId);                                     // without a death
  void holdStill(Monster& monster, int64_t ms);                               // the monster does not attack during this time either
  void stopHunting(Monster& monster);                                         // the monster walks home
  // Returns 1 for a hero who has only followed the story, and up to 2 for one who has trained much more. Bosses that show their moves have
  // so many times their usual health. Also returns 1 for a hero who comes back to a boss far below the hero's level, and for one with at
  // most `suitablePower`, for which the boss's usual health is made.
  static double strengthAgainst(const Monster& boss, const Player& hero, int suitablePower = 0);
  // If the hunted player has died or left, turns to the nearest one who fights the monster. Returns false if there is none.
  bool huntNextAttacker(const Zone& zone, Monster& monster);
  bool isHeldStill(const Monster& monster) const { return heldUntilMs_.contains(monster.id); }

 private:
  void onMapCreated(Zone& zone) override;
  void stepMap(Zone& zone) override;
  void onMonsterHit(Monster& monster, Player& attacker, int damage) override;
  void onMonsterKilled(Monster& monster, Player& killer) override;
  void rewardHelpers(const Monster& boss, const Player& killer);
  int64_t experienceFor(const Monster& monster, const Player& killer);

  void stepMonster(Zone& zone, Monster& monster);
  void respawn(Monster& monster);
  void recover(Monster& monster);
  void wander(Zone& zone, Monster& monster);

  void huntAttacker(Monster& monster, const Player& attacker);
  void hunt(Zone& zone, Monster& monster);
  void approach(Zone& zone, Monster& monster, const Player& player);
  void attack(Zone& zone, Monster& monster, Player& player);
  bool takePosition(Zone& zone, Monster& monster, const Player& player);  // returns whether the monster is walking
  bool isWellPlaced(const Zone& zone, const Monster& monster, MapPoint player) const;
  bool isCrowded(const Zone& zone, const Monster& monster, MapPoint place) const;  // by other monsters that hunt the same player

  // These return false if the place or the way there is blocked.
  bool walkTo(Zone& zone, Monster& monster, MapPoint place);
  bool walkBeside(Zone& zone, Monster& monster, MapPoint player);
  bool walkToCorner(Zone& zone, Monster& monster, MapPoint player);
  void stopWalking(Monster& monster);

  int lastId_ = 0;
  std::map<int64_t, int64_t> heldUntilMs_;  // by monster id
};

}  // namespace sandbox
