#pragma once
// The frame loop of the game: calls every registered function once per frame, the most recently registered one first.
#include <cstdint>
#include <vector>

#include "engine/base/method.h"

constexpr double FRAME_INTERVAL = 0.0166667;  // seconds

class TickManager {
 public:
  // Takes the seconds since the previous frame, and the same time in units of FRAME_INTERVAL. A function may take only the first, or none.
  using Tick = Method<double, int>;

  template <class Class, class Object, class... Taken>
  void addTick(void (Class::*function)(Taken...), Object* target) {
    add(Tick(function, target));
  }
  // Calls the function once, after so many frames. A second call begins the wait again; removeTick() ends it.
  template <class Class, class Object>
  void callAfter(int frames, void (Class::*function)(), Object* target) {
    add(Tick(function, target), frames, true);
  }
  template <class Class, class Object>
  void callEvery(int frames, void (Class::*function)(), Object* target) {
    add(Tick(function, target), frames);
  }
  template <class Class, class Object, class... Taken>
  void removeTick(void (Class::*function)(Taken...), Object* target) {
    remove(Tick(function, target));
  }
  // Unused.
  template <class Class, class Object, class... Taken>
  bool containTick(void (Class::*function)(Taken...), Object* target) const {
    return indexOf(Tick(function, target)) >= 0;
  }

  void enterFrame(int64_t frameMs);  // runs one frame; `frameMs` is the time of a monotonic clock
  int64_t currentTime() const;       // the time of the current frame, in milliseconds
  void startAt(int64_t frameMs) { lastFrameMs_ = frameMs; }

 private:
  struct Entry {
    Tick tick;
    int interval;       // in frames; 0 = every frame
    int64_t nextFrame;  // number of the frame in which it is due
    bool isOnce;
    bool removed = false;
  };
  void add(Tick tick, int interval = 0, bool isOnce = false);
  void remove(const Tick& tick);
  int indexOf(const Tick& tick) const;
  std::vector<Entry> ticks_;
  int64_t lastFrameMs_ = 0, frameNumber_ = 0;
};
TickManager& ticks();
