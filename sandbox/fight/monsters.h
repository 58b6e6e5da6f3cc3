#pragma once
// Monster AI: monsters wander near their spawn point, fight back, die, drop loot and respawn.
#include "sandbox/topic.h"

namespace sandbox {

class Monsters : public Topic {
 public:
  using Topic::Topic;
  Monster& spawn(Field& field, const MonsterTemplateInfo& row, MapPoint home);  // does not tell the clients yet
  // Removes a monster without a death. Must not be called while an attack is being handled.
  void dismiss(Field& field, int monsterId);
  void hold(Monster& monster, int64_t ms);  // makes the monster stand still without attacking for `ms`
  void letGo(Monster& monster);             // makes the monster give up its target and walk home

 private:
  void settle(Field& field) override;
  void stepField(Field& field) override;
  void struck(Monster& monster, Player& by, int damage) override;
  void killed(Monster& monster, Player& by) override;
  void turnOn(Monster& monster, const Player& enemy);
  int64_t worthOf(const Monster& monster, const Player& player);  // the experience for a kill
  void hunt(Field& field, Monster& monster);
  bool goTo(Field& field, Monster& monster, MapPoint place);  // false if the place or the way there is blocked
  void stop(Monster& monster);
  void appearAtHome(Monster& monster);  // with full health
  bool goBeside(Field& field, Monster& monster, MapPoint him, int px);
  bool goToCorner(Field& field, Monster& monster, MapPoint him);
  bool isCrowded(const Field& field, const Monster& monster, MapPoint place) const;  // by other monsters that hunt the same player
  int lastId_ = 0;
  std::map<int64_t, int64_t> heldUntil_;  // by monster id: time in ms until which it stands still
};

}  // namespace sandbox
