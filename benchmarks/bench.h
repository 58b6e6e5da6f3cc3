#pragma once
// Each file in benchmarks/ has static objects of type Bench. ./bench runs them and prints one row for each measured value.
#include <algorithm>
#include <chrono>
#include <cstdint>
#include <string>
#include <vector>

struct Bench {
  Bench(const char* name, void (*run)());  // `./bench frame` runs only those with "frame" in their name
};
bool runAlone(const std::string& name);  // in a process of its own; a bench whose name begins with a dot runs only this way
void fault();                            // makes ./bench end with an exit code other than 0

void figure(const std::string& name, double value, const char* unit, const char* goal = "");  // a goal is written "<8" or ">4"
int64_t allocations();  // calls of operator new in this thread, without those of the sandbox and the tour
double ownMb();         // resident memory without the pages of files, which the system can drop at any time
double heldMb();        // ownMb() without the free pages that the heap keeps for later; growth here is a leak
void memoryFigures(const std::string& name, const char* goal);  // prints ownMb() and all resident memory
double mostResidentMb();                                        // the peak of resident memory since the start
double allocatedMb();                                           // heap memory that is allocated and not freed yet

// Values of many rounds. at(0.5) is the median, at(1) the highest value.
struct Rounds {
  std::vector<double> values;
  double at(double part) {
    std::sort(values.begin(), values.end());
    return values.empty() ? 0 : values[static_cast<size_t>(part * static_cast<double>(values.size() - 1))];
  }
};

// Returns the time that one call takes: the median of many rounds.
template <class Work>
double nanoseconds(Work work, int callsPerRound = 1000, int rounds = 101) {
  Rounds costs;
  for (int round = 0; round < rounds; ++round) {
    auto start = std::chrono::steady_clock::now();
    for (int call = 0; call < callsPerRound; ++call) work();
    costs.values.push_back(std::chrono::duration<double, std::nano>(std::chrono::steady_clock::now() - start).count() / callsPerRound);
  }
  return costs.at(0.5);
}
