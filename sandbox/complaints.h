#pragma once
#include <functional>
#include <string>
#include <vector>

namespace sandbox {

// What clients did wrong. A test that expects none looks at `lines`; the program prints them.
struct Complaints {
  std::vector<std::string> lines;
  std::function<void(const std::string&)> print;
  void add(std::string line) {
    if (lines.size() == 1000) return;  // who sends nonsense without a pause must not fill the disk
    if (print) print(line);
    lines.push_back(std::move(line));
  }
};

}  // namespace sandbox
