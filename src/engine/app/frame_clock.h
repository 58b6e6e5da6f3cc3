#pragma once
// Decides when frames are due: 60 a second, whatever the display's refresh rate. Any clock can be used; its times are passed in
// microseconds.
#include <cstdint>

class FrameClock {
 public:
  static constexpr int FRAMES_PER_SECOND = 60;
  static constexpr int MAX_UNDRAWN_FRAMES = 4;  // late frames in a row that may go undrawn

  void start(int64_t nowUs);
  int64_t nextFrameUs() const { return startUs_ + nextFrame_ * 1'000'000 / FRAMES_PER_SECOND; }  // when the next frame is due
  bool beginFrame(int64_t nowUs);               // false if the frame is late and should not be drawn
  int64_t frameMs() const { return frameMs_; }  // when the current frame was due

 private:
  int64_t startUs_ = 0, nextFrame_ = 1, frameMs_ = 0;
  int undrawnFrames_ = 0;
};
