#pragma once
// Herbs, chests and the like: started, waited for, taken.
#include "sandbox/topic.h"

namespace sandbox {

class Gathering : public Topic {
 public:
  explicit Gathering(World& theWorld);

 private:
  void settle(Field& field) override;
  void stepField(Field& field) override;
  void start(Player& player, int spotId);
  void take(Player& player);
  int lastId_ = 0;
};

}  // namespace sandbox
