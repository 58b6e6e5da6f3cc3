#pragma once
// Monsters wander near their home, fight back, die, leave something behind and come again.
#include "sandbox/figures.h"

namespace sandbox {

class World;

class Monsters {
 public:
  explicit Monsters(World& world) : world_(world) {}
  void settle(Field& field);
  void step(Field& field);
  void struck(Monster& monster, Fighter& by);

 private:
  void hunt(Field& field, Monster& monster);
  void goTo(Field& field, Monster& monster, MapPoint place);
  World& world_;
  int lastId_ = 0;
};

}  // namespace sandbox
