#pragma once
// Monster AI: they wander near their spawn point, fight back, die, drop loot and respawn.
#include "sandbox/topic.h"

namespace sandbox {

class Monsters : public Topic {
 public:
  using Topic::Topic;
  Monster& spawn(Field& field, const MonsterTemplateInfo& row, MapPoint home);  // nobody is told yet
  void dismiss(Field& field, int monsterId);                                    // it leaves without dying; not from within a blow
  void hold(Monster& monster, int64_t ms);                                      // it stands still and does not strike
  void letGo(Monster& monster);                                                 // of its target: it walks home

 private:
  void settle(Field& field) override;
  void stepField(Field& field) override;
  void struck(Monster& monster, Player& by, int damage) override;
  void killed(Monster& monster, Player& by) override;
  void turnOn(Monster& monster, const Player& enemy);
  int64_t worthOf(const Monster& monster, const Player& player);  // in experience
  void hunt(Field& field, Monster& monster);
  bool goTo(Field& field, Monster& monster, MapPoint place);  // false: something stands there, or in between
  void stop(Monster& monster);
  void appearAtHome(Monster& monster);  // whole again
  bool goBeside(Field& field, Monster& monster, MapPoint him, int px);
  bool goToCorner(Field& field, Monster& monster, MapPoint him);
  bool isCrowded(const Field& field, const Monster& monster, MapPoint place) const;  // by others who fight the same
  int lastId_ = 0;
  std::map<int64_t, int64_t> heldUntil_;  // ms, by monster
};

}  // namespace sandbox
