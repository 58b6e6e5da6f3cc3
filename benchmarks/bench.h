#pragma once
// Each benchmark registers itself and prints its figures as rows: name, value, unit, goal.
//
//   static Bench events("events", [] { row("an event", nanoseconds([] { bus().dispatch(TOLD); }), "ns", 1000); });
#include <algorithm>
#include <chrono>
#include <string_view>
#include <vector>

struct Bench {
  Bench(const char* title, void (*work)()) : name(title), run(work) { all().push_back(this); }
  static std::vector<Bench*>& all() { static std::vector<Bench*> list; return list; }
  const char* name;
  void (*run)();
};

void row(std::string_view name, double value, std::string_view unit, double goal);

// What one call costs: the median of many rounds.
template <class Work> double nanoseconds(Work work, int callsPerRound = 1000, int rounds = 101) {
  std::vector<double> costs;
  for (int round = 0; round < rounds; ++round) {
    auto start = std::chrono::steady_clock::now();
    for (int call = 0; call < callsPerRound; ++call) work();
    costs.push_back(std::chrono::duration<double, std::nano>(std::chrono::steady_clock::now() - start).count() / callsPerRound);
  }
  std::ranges::nth_element(costs, costs.begin() + rounds / 2);
  return costs[static_cast<size_t>(rounds / 2)];
}
