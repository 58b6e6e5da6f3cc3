/*
 * Measures how long it takes to dispatch one event to 20 listeners that each add up a number.
 */
#include <deque>

#include "benchmarks/bench.h"
#include "core/event.h"

static Bench events("events", [] {
  static constexpr EventType<int> NUMBER_SENT{1};
  struct Listener : Owner {
    void onNumber(int number) { sum += number; }
    int sum = 0;
  };
  EventDispatcher dispatcher;
  std::deque<Listener> listeners(20);
  // The dispatcher gets the addresses of the listeners, so they must stay in place while it is
  // measured.
  for (auto& listener : listeners) dispatcher.addEventListener(NUMBER_SENT, &Listener::onNumber, &listener);
  printValue("an event with 20 listeners", measureNs([&] { dispatcher.dispatch(NUMBER_SENT, 1); }), "ns", "<1000");
});
