/*
 * Makes itself the receiver of the log and keeps a copy of each line for the test to search.
 */
#pragma once
// Collects the lines that are logged while the object exists.
#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/log.h"

class Heard {
 public:
  Heard() {
    forgetLoggedOnce();
    logTo([this](std::string_view line) { lines_.emplace_back(line); });
  }
  // The log callback holds `this`, so a copy would receive nothing.
  Heard(const Heard&) = delete;
  ~Heard() { logTo({}); }
  int count(std::string_view words) const {
    // Counts lines, not occurrences: a line with the words twice counts once.
    return static_cast<int>(std::count_if(lines_.begin(), lines_.end(), [&](const auto& line) { return line.find(words) != line.npos; }));
  }
  bool has(std::string_view words) const { return count(words) > 0; }
  const std::vector<std::string>& lines() const { return lines_; }

 private:
  std::vector<std::string> lines_;
};
