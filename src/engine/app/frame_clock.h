#pragma once
// When frames are due: 60 a second, whatever the display does. All times in microseconds of any clock.
#include <cstdint>

class FrameClock {
 public:
  static constexpr int RATE = 60;
  static constexpr int MOST_UNDRAWN = 4;

  void start(int64_t now);
  int64_t due() const { return base_ + frame_ * 1'000'000 / RATE; }  // of the next frame
  bool next(int64_t now);                                            // begins it; false: late, so it is not drawn
  int64_t ms() const { return ms_; }                                 // the time at which the running frame was due

 private:
  int64_t base_ = 0, frame_ = 1, ms_ = 0;
  int undrawn_ = 0;
};
