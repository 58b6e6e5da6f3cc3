#pragma once
// Inspecting another hero, including offline heroes and bots.

#include "protocol/inspection.h"
#include "sandbox/feature.h"

namespace sandbox {

class Inspections : public Feature {
 public:
  explicit Inspections(World& theWorld);

 private:
  void inspect(Player& viewer, const InfoQueryRequest& request);
  InfoQuery describeAll(const Hero& hero);
  SwornNames swornNames(const Hero& hero);
};

}  // namespace sandbox
