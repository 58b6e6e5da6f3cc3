#pragma once
// Plays legs side by side, each in a process of its own: the client is one to a process, and a crash ends only its leg.
#include <filesystem>
#include <vector>

#include "tour/kit/journal.h"
#include "tour/kit/stage.h"

namespace tour {

// Each leaves its pictures and log.txt in a folder of its name. What failed is printed as soon as a leg has ended.
std::vector<Report> playLegs(const std::vector<const Leg*>& legs, const std::filesystem::path& folder, const Options& options);

}  // namespace tour
