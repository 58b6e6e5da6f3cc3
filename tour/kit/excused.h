#pragma once
// Reads tour/excused.txt, which lists, with reasons, the layouts and messages that the tour need not meet, and the texts and touch areas
// that may stay small or faint.
#include <set>
#include <string>
#include <vector>

namespace tour {

bool isExcused(const std::string& name);

// Returns the mistakes in the list: names of `expected` that are neither in `met` nor listed, listed names that were met or do not exist,
// and names without a reason.
std::vector<std::string> checkExcused(const std::set<std::string>& expected, const std::set<std::string>& met);

}  // namespace tour
