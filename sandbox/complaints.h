#pragma once
#include <functional>
#include <string>
#include <vector>

namespace sandbox {

// Invalid requests of clients. Tests check that `lines` is empty; the server program prints each line.
struct Complaints {
  std::vector<std::string> lines;
  std::function<void(const std::string&)> print;
  void add(std::string line) {
    constexpr size_t MAX_LINES = 1000;  // otherwise a client that keeps sending nonsense would fill the disk
    if (lines.size() == MAX_LINES) return;
    if (print) print(line);
    lines.push_back(std::move(line));
  }
};

}  // namespace sandbox
