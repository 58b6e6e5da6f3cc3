#pragma once
// The layouts and messages that the whole tour need not meet, each with its reason.
#include <filesystem>
#include <set>
#include <string>
#include <vector>

namespace tour {

// Reads the list (its head tells the form) and returns what is wrong: a name of `all` that is neither `met` nor listed, a listed
// name that was met or does not exist, a name without a reason.
std::vector<std::string> checkExceptions(const std::filesystem::path& list, const std::set<std::string>& all,
                                         const std::set<std::string>& met);

}  // namespace tour
