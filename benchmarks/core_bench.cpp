#include <deque>

#include "benchmarks/bench.h"
#include "core/event.h"

static Bench events("events", [] {
  static constexpr EventType<int> TOLD{1};
  struct Listener : Owner {
    void hear(int number) { sum += number; }
    int sum = 0;
  };
  EventDispatcher dispatcher;
  std::deque<Listener> listeners(20);
  for (auto& listener : listeners) dispatcher.addEventListener(TOLD, &Listener::hear, &listener);
  figure("an event with 20 listeners", nanoseconds([&] { dispatcher.dispatch(TOLD, 1); }), "ns", "<1000");
});
