#pragma once
// Decides when frames are due: 60 a second, whatever the display's refresh rate. Any clock can be used; its times are passed in
// microseconds.
#include <cstdint>

class FrameClock {
 public:
  static constexpr int RATE = 60;
  static constexpr int MOST_UNDRAWN = 4;  // late frames in a row that may go undrawn

  void start(int64_t now);
  int64_t due() const { return base_ + frame_ * 1'000'000 / RATE; }  // when the next frame is due
  bool next(int64_t now);                                            // begins the next frame; false if it is late and should not be drawn
  int64_t ms() const { return ms_; }                                 // when the current frame was due

 private:
  int64_t base_ = 0, frame_ = 1, ms_ = 0;
  int undrawn_ = 0;
};
