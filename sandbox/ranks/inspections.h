#pragma once
// Tells a player all about another hero, also one who is away or of the folk.

#include "protocol/inspection.h"
#include "sandbox/topic.h"

namespace sandbox {

class Inspections : public Topic {
 public:
  explicit Inspections(World& theWorld);

 private:
  void inspect(Player& viewer, const InfoQueryRequest& request);
  InfoQuery describeAll(const Hero& hero);
  SwornNames swornNames(const Hero& hero);
};

}  // namespace sandbox
