/*
 * Keeps a list of registered functions and runs the due ones in each frame. remove() only marks an
 * entry, and enterFrame() erases it in a later pass. This keeps the indices valid while a called
 * function adds or removes others.
 */
#include "core/ticks.h"

#include <algorithm>
#include <cmath>

#include "engine/app/app.h"

TickManager& ticks() {
  static TickManager manager;
  return manager;
}

int TickManager::indexOf(const Tick& tick) const {
  for (size_t i = 0; i < ticks_.size(); ++i)
    if (ticks_[i].tick == tick && ticks_[i].tick.isAlive()) return static_cast<int>(i);
  return -1;
}

void TickManager::add(Tick tick, int interval, bool isOnce) {
  int index = indexOf(tick);
  Entry entry{std::move(tick), interval, frameNumber_ + interval, isOnce};
  // An entry that is already there, even one marked as removed, is replaced in its place, and its
  // wait begins again.
  if (index >= 0) ticks_[index] = std::move(entry);
  else ticks_.push_back(std::move(entry));
}

void TickManager::remove(const Tick& tick) {
  if (int index = indexOf(tick); index >= 0) ticks_[index].removed = true;
}

// Before enterFrame() runs for the first time after the device was asleep, lastFrameMs_ is still the time before the sleep.
int64_t TickManager::currentTime() const { return std::max(lastFrameMs_, timeMs()); }

void TickManager::enterFrame(int64_t frameMs) {
  double elapsed = static_cast<double>(frameMs - lastFrameMs_) / 1000;
  // Rounds to the nearest number: 0.04 seconds are about 2.4 intervals and give 2.
  int frames = static_cast<int>(std::floor(elapsed / FRAME_INTERVAL + 0.5));
  lastFrameMs_ = frameMs;
  ++frameNumber_;
  for (size_t i = ticks_.size(); i-- > 0;) {
    if (ticks_[i].removed || !ticks_[i].tick.isAlive()) {
      ticks_.erase(ticks_.begin() + static_cast<std::ptrdiff_t>(i));
    } else if (frameNumber_ >= ticks_[i].nextFrame) {
      // Both fields are set before the call, so that a function which registers or removes itself
      // has the last word.
      ticks_[i].nextFrame = frameNumber_ + ticks_[i].interval;
      ticks_[i].removed = ticks_[i].isOnce;
      Tick tick = ticks_[i].tick;  // copied: the list may be reallocated during the call
      tick(elapsed, frames);
    }
  }
}
