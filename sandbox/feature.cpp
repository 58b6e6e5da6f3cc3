/*
 * Stores references to the world and its requests, which must therefore outlive the feature.
 */
#include "sandbox/feature.h"

#include "sandbox/world.h"

namespace sandbox {

Feature::Feature(World& theWorld) : world(theWorld), requests_(theWorld.requests) {}

}  // namespace sandbox
