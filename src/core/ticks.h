#pragma once
// The frame loop of the game: every registered function runs once a frame, the latest first.
#include <cstdint>
#include <vector>

#include "engine/base/method.h"

constexpr double FRAME_INTERVAL = 0.0166667;

class TickManager {
 public:
  // A tick gets the seconds since the last frame and the nominal frames that they stand for; it may leave out either.
  using Tick = Method<double, int>;

  template <class Class, class Object, class... Taken>
  void addTick(void (Class::*function)(Taken...), Object* target) {
    add(Tick(function, target));
  }
  template <class Class, class Object, class... Taken>
  void removeTick(void (Class::*function)(Taken...), Object* target) {
    remove(Tick(function, target));
  }
  template <class Class, class Object, class... Taken>
  bool containTick(void (Class::*function)(Taken...), Object* target) const {
    return indexOf(Tick(function, target)) >= 0;
  }

  void enterFrame(int64_t clock);  // milliseconds that never run backwards
  int64_t currentTime() const;     // of this frame, before its ticks run too: it may be the first after a sleep
  void startAt(int64_t clock) { lastTick_ = clock; }

 private:
  struct Entry {
    Tick tick;
    bool removed;
  };
  void add(Tick tick);
  void remove(const Tick& tick);
  int indexOf(const Tick& tick) const;
  std::vector<Entry> ticks_;
  int64_t lastTick_ = 0;
};
TickManager& ticks();
