/*
 * Keeps the scenarios that the SCENARIO macro registers before main() begins, in a static local
 * list created on first use. The feature is the file's stem: scenarios/bag.cpp gives bag.
 */
#include "tour/kit/scenario.h"

#include <filesystem>

namespace tour {

static std::vector<Scenario>& knownScenarios() {
  static std::vector<Scenario> scenarios;
  return scenarios;
}

bool Scenario::add(const char* name, const char* file, Start start, void (*play)()) {
  knownScenarios().push_back({name, std::filesystem::path(file).stem(), start, play});
  return true;
}

const std::vector<Scenario>& Scenario::all() { return knownScenarios(); }

}  // namespace tour
