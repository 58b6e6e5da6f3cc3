/*
 * Reads the list of excused names once and answers from memory whether a name is in it and which
 * entries are mistaken.
 */
#include "tour/kit/excused.h"

#include <fstream>
#include <map>
#include <sstream>

namespace tour {

// The names in tour/excused.txt, and whether the file gives a reason for each.
static const std::map<std::string, bool>& listed() {
  // The first call reads the file, so later changes to it go unnoticed. The path is relative to
  // the working directory.
  static const auto names = [] {
    std::map<std::string, bool> read;
    std::ifstream in("tour/excused.txt");
    bool hasReason = false;
    for (std::string line; std::getline(in, line);) {
      if (!line.starts_with(' ')) hasReason = line.ends_with(':') && !line.starts_with('#');
      std::istringstream words(line.starts_with(' ') ? line : "");
      // If a name is listed twice, the last entry decides whether it has a reason.
      for (std::string name; words >> name;) read[name] = hasReason;
    }
    return read;
  }();
  return names;
}

bool isExcused(const std::string& name) { return listed().contains(name); }

std::vector<std::string> checkExcused(const std::set<std::string>& expected, const std::set<std::string>& met) {
  std::vector<std::string> faults;
  for (auto& [name, hasReason] : listed()) {
    // Each entry gets at most one complaint, and a missing reason comes before the others.
    if (!hasReason) faults.push_back(name + " is listed without a reason");
    else if (!expected.contains(name)) faults.push_back(name + " is listed, but there is nothing of that name that needs it");
    else if (met.contains(name)) faults.push_back(name + " is listed, but the tour meets it");
  }
  for (auto& name : expected)
    if (!met.contains(name) && !isExcused(name)) faults.push_back(name + " is neither met nor listed");
  return faults;
}

}  // namespace tour
