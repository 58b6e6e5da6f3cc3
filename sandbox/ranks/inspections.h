#pragma once
// Tells a player all about another hero, also one who is away or of the folk.

#include <functional>

#include "protocol/inspection.h"
#include "sandbox/topic.h"

namespace sandbox {

class Inspections : public Topic {
 public:
  explicit Inspections(World& theWorld);

  // Set by the topic that knows of marriages and oaths.
  std::function<void(const Hero&, InfoQuery&)> addMarriage;
  std::function<std::vector<std::string>(const Hero&)> swornNames;

 private:
  void inspect(Player& viewer, const InfoQueryRequest& request);
  InfoQuery describeAll(const Hero& hero);
};

}  // namespace sandbox
