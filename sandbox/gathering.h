#pragma once
// Herbs, chests and the like: started, waited for, taken.
#include "sandbox/figures.h"

namespace sandbox {

class World;

class Gathering {
 public:
  explicit Gathering(World& world);
  void settle(Field& field);
  void step(Field& field);

 private:
  void start(Player& player, int spotId);
  void take(Player& player);
  World& world_;
  int lastId_ = 0;
};

}  // namespace sandbox
