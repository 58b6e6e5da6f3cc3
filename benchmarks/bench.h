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
bool runInOwnProcess(const std::string& name);  // a bench whose name begins with a dot runs only this way
void markAsFailed();                            // makes ./bench end with an exit code other than 0

void printValue(const std::string& name, double value, const char* unit, const char* goal = "");  // a goal is written "<8" or ">4"
int64_t allocationCount();  // calls of operator new in this thread, without those of the sandbox and the tour
double privateMemoryMb();   // resident memory without the pages of files, which the system can drop at any time
double usedMemoryMb();      // privateMemoryMb() without the free pages that the heap keeps for later; growth here is a leak
void printMemory(const std::string& name, const char* goal);  // prints privateMemoryMb() and all resident memory
double peakMemoryMb();                                        // all resident memory
double allocatedMb();                                         // heap memory that is allocated and not freed yet

struct Samples {
  std::vector<double> values;
  double quantile(double part) {  // 0.5 gives the median, 1 the highest value
    std::sort(values.begin(), values.end());
    return values.empty() ? 0 : values[static_cast<size_t>(part * static_cast<double>(values.size() - 1))];
  }
};

// Returns the time that one call takes: the median of many rounds.
template <class Work>
double measureNs(Work work, int callsPerRound = 1000, int rounds = 101) {
  Samples costs;
  for (int round = 0; round < rounds; ++round) {
    auto start = std::chrono::steady_clock::now();
    for (int call = 0; call < callsPerRound; ++call) work();
    costs.values.push_back(std::chrono::duration<double, std::nano>(std::chrono::steady_clock::now() - start).count() / callsPerRound);
  }
  return costs.quantile(0.5);
}
