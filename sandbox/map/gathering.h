#pragma once
// Gathering herbs, chests and the like: start, wait for the timer, get the loot.
#include "sandbox/topic.h"

namespace sandbox {

class Gathering : public Topic {
 public:
  explicit Gathering(World& theWorld);
  void start(Player& player, int spotId);  // spotId 0 stops gathering
  void take(Player& player);

 private:
  void settle(Field& field) override;
  void stepField(Field& field) override;
  void showState(const Player& player, int templateId);
  int lastId_ = 0;
};

}  // namespace sandbox
