#pragma once
// Each file of benchmarks has a static Bench; ./bench runs them and prints one row a figure.
#include <algorithm>
#include <chrono>
#include <cstdint>
#include <string>
#include <vector>

struct Bench {
  Bench(const char* name, void (*run)());  // `./bench frame` runs only those with "frame" in their name
};
bool runAlone(const std::string& name);  // as a program of its own; a name that begins with a dot runs only this way
void fault();                            // what has just been printed lets ./bench end with a code other than 0

void figure(const std::string& name, double value, const char* unit, const char* goal = "");  // a goal reads "<8" or ">4"
int64_t allocations();  // the client's calls of operator new since the start
double ownMb();         // what the program costs the machine: clean pages of files can go when they are needed
double heldMb();        // without the free pages that the heap keeps for the next screen: what grows here is never given back
void memoryFigures(const std::string& name, const char* goal);  // that, and all that is resident
double mostResidentMb();                                        // since the start
double allocatedMb();                                           // and not given back

// Values of many rounds; part 0.5 is the median, 1 the worst.
struct Rounds {
  std::vector<double> values;
  double at(double part) {
    std::sort(values.begin(), values.end());
    return values.empty() ? 0 : values[static_cast<size_t>(part * static_cast<double>(values.size() - 1))];
  }
};

// What one call costs: the median of many rounds.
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
