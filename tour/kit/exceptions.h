#pragma once
// What stands in tour/exceptions.txt, each with its reason: layouts and messages that the whole tour need not meet, and what may
// stay small or faint.
#include <set>
#include <string>
#include <vector>

namespace tour {

bool isException(const std::string& name);

// What is wrong with the list (its head tells the form): a name of `all` that is neither `met` nor listed, a listed name that was
// met or does not exist, a name without a reason.
std::vector<std::string> checkExceptions(const std::set<std::string>& all, const std::set<std::string>& met);

}  // namespace tour
