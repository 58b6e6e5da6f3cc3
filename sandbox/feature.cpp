#include "sandbox/feature.h"

#include "sandbox/world.h"

namespace sandbox {

Feature::Feature(World& theWorld) : world(theWorld), requests_(theWorld.requests) {}

std::map<std::string, FeatureKind>& FeatureKind::listed() {
  static std::map<std::string, FeatureKind> kinds;
  return kinds;
}

}  // namespace sandbox
