#pragma once
// Each file of benchmarks has a static Bench; ./bench runs them and prints one row a figure.
#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

struct Bench {
  Bench(const char* name, void (*run)());                   // `./bench frame` runs only those with "frame" in their name
};

void figure(const std::string& name, double value, const char* unit, const char* goal = "");   // a goal reads "<8" or ">4"
int64_t allocations();                                      // calls of operator new since the start

// Values of many rounds; part 0.5 is the median, 1 the worst.
struct Rounds {
  std::vector<double> values;
  double at(double part) {
    std::sort(values.begin(), values.end());
    return values.empty() ? 0 : values[static_cast<size_t>(part * static_cast<double>(values.size() - 1))];
  }
};
