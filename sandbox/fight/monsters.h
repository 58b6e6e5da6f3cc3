#pragma once
// Monster AI: they wander near their spawn point, fight back, die, drop loot and respawn.
#include "sandbox/topic.h"

namespace sandbox {

class Monsters : public Topic {
 public:
  using Topic::Topic;
  Monster& spawn(Field& field, const MonsterTemplateInfo& row, MapPoint home);  // nobody is told yet

 private:
  void settle(Field& field) override;
  void stepField(Field& field) override;
  void struck(Monster& monster, Player& by, int damage) override;
  void killed(Monster& monster, Player& by) override;
  void hunt(Field& field, Monster& monster);
  void goTo(Field& field, Monster& monster, MapPoint place);
  int lastId_ = 0;
};

}  // namespace sandbox
