#pragma once
// Runs scenarios in parallel, each in its own process: a process can hold only one client, and a crash ends only its scenario.
#include <filesystem>
#include <vector>

#include "tour/kit/journal.h"
#include "tour/kit/stage.h"

namespace tour {

// Each scenario writes its pictures and log.txt to a folder of its name. Faults are printed as soon as a scenario has ended.
std::vector<Report> playScenarios(const std::vector<const Scenario*>& scenarios, const std::filesystem::path& folder,
                                  const Options& options);

// Plays the scenarios several times with every frame drawn, and keeps the lowest cost of each frame. The client does the same work each
// time, so a higher cost comes from other programs on the machine.
std::vector<Report> timeScenarios(const std::vector<const Scenario*>& scenarios, const std::filesystem::path& folder, Options options,
                                  int runs);

}  // namespace tour
