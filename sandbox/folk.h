#pragma once
// Other players, played by the sandbox: they stroll, talk and hunt, so that nobody is alone.
#include "sandbox/figures.h"

namespace sandbox {

class World;

class Folk {
 public:
  explicit Folk(World& world) : world_(world) {}
  void settle(Field& field);
  void step();
  int perMap = 3;

 private:
  struct One {
    Walk walk;
    int64_t actsAt = 0, talksAt = 0;
    int prey = 0;
  };
  void act(Player& player, One& one);
  void strollTo(Player& player, One& one, MapPoint place);
  World& world_;
  std::map<int64_t, One> all_;  // by player
};

}  // namespace sandbox
