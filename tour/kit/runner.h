#pragma once
// Runs legs in parallel, each in its own process: a process can hold only one client, and a crash ends only its leg.
#include <filesystem>
#include <vector>

#include "tour/kit/journal.h"
#include "tour/kit/stage.h"

namespace tour {

// Each leaves its pictures and log.txt in a folder of its name. What failed is printed as soon as a leg has ended.
std::vector<Report> playLegs(const std::vector<const Leg*>& legs, const std::filesystem::path& folder, const Options& options);

// Plays them several times with every frame drawn. Each frame counts with its cheapest run: the client does the same in all
// of them, what else the machine has to do does not.
std::vector<Report> timeLegs(const std::vector<const Leg*>& legs, const std::filesystem::path& folder, Options options, int runs);

}  // namespace tour
