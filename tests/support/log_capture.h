#pragma once
// Collects the lines that are logged while the object exists.
#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/log.h"

class LogCapture {
 public:
  LogCapture() {
    resetLogOnce();
    setLogSink([this](std::string_view line) { lines_.emplace_back(line); });
  }
  LogCapture(const LogCapture&) = delete;
  ~LogCapture() { setLogSink({}); }
  int count(std::string_view text) const {  // the number of lines that contain this text
    return static_cast<int>(std::count_if(lines_.begin(), lines_.end(), [&](const auto& line) { return line.find(text) != line.npos; }));
  }
  bool has(std::string_view text) const { return count(text) > 0; }
  const std::vector<std::string>& lines() const { return lines_; }

 private:
  std::vector<std::string> lines_;
};
