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

void TickManager::add(Tick tick) {
  if (int index = indexOf(tick); index >= 0) ticks_[static_cast<size_t>(index)].removed = false;
  else ticks_.push_back({std::move(tick), false});
}

void TickManager::remove(const Tick& tick) {
  if (int index = indexOf(tick); index >= 0) ticks_[static_cast<size_t>(index)].removed = true;
}

int64_t TickManager::currentTime() const { return std::max(lastFrameMs_, timeMs()); }

void TickManager::enterFrame(int64_t nowMs) {
  double elapsed = static_cast<double>(nowMs - lastFrameMs_) / 1000;
  int frames = static_cast<int>(std::floor(elapsed / FRAME_INTERVAL + 0.5));
  lastFrameMs_ = nowMs;
  for (size_t i = ticks_.size(); i-- > 0;) {
    if (ticks_[i].removed || !ticks_[i].tick.isAlive()) {
      ticks_.erase(ticks_.begin() + static_cast<std::ptrdiff_t>(i));
    } else {
      Tick tick = ticks_[i].tick;  // copied: the list may be reallocated during the call
      tick(elapsed, frames);
    }
  }
}
