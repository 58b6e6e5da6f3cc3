/*
 * Compares a list of exceptions with the names that exist and those that were met, and returns the
 * mistakes as sentences. If the list cannot be opened, it counts as empty.
 */
#include "tour/kit/exceptions.h"

#include <fstream>
#include <sstream>

namespace tour {

std::vector<std::string> checkExceptions(const std::filesystem::path& list, const std::set<std::string>& all,
                                         const std::set<std::string>& met) {
  std::vector<std::string> faults;
  std::set<std::string> listed;
  std::ifstream in(list);
  bool hasReason = false;
  for (std::string line; std::getline(in, line);) {
    // An unindented line heads the names below it and gives their reason if it ends with a colon.
    // A blank line or a "#" line ends that reason.
    if (!line.starts_with(' ')) {
      hasReason = line.ends_with(':') && !line.starts_with('#');
      continue;
    }
    std::istringstream names(line);
    for (std::string name; names >> name;) {
      listed.insert(name);
      if (!hasReason) faults.push_back(name + " is listed without a reason");
      else if (!all.contains(name)) faults.push_back(name + " is listed, but there is no such layout or message");
      else if (met.contains(name)) faults.push_back(name + " is listed, but the tour meets it");
    }
  }
  for (auto& name : all)
    if (!met.contains(name) && !listed.contains(name)) faults.push_back(name + " is neither met nor listed");
  return faults;
}

}  // namespace tour
