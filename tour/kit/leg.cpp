/*
 * Keeps the registered legs in a static local list, which is created on first use, so add() works
 * in any order of static initialization.
 */
#include "tour/kit/leg.h"

#include <filesystem>

namespace tour {

static std::vector<Leg>& knownLegs() {
  static std::vector<Leg> legs;
  return legs;
}

bool Leg::add(const char* name, const char* file, Start start, void (*play)()) {
  knownLegs().push_back({name, std::filesystem::path(file).stem(), start, play});
  return true;
}

const std::vector<Leg>& Leg::all() { return knownLegs(); }

}  // namespace tour
