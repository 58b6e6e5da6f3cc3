/*
 * Keeps a schedule counted from a start time, and when late leaves frames undrawn instead of
 * dropping them.
 */
#include "engine/app/frame_clock.h"

#include <algorithm>

void FrameClock::start(int64_t nowUs) {
  *this = {};
  startUs_ = nowUs;
  frameMs_ = nowUs / 1000;
}

bool FrameClock::beginFrame(int64_t nowUs) {
  int64_t lateFrames = (nowUs - nextFrameUs()) * FRAMES_PER_SECOND / 1'000'000;
  if (lateFrames > MAX_UNDRAWN_FRAMES) {  // the schedule starts anew after a long gap
    startUs_ = nowUs;
    nextFrame_ = 0;
    lateFrames = 0;
  }
  frameMs_ = std::max(frameMs_, nextFrameUs() / 1000);
  ++nextFrame_;
  // With a steady lag of 2 frames, four go undrawn and the fifth is drawn.
  bool isDrawn = lateFrames < 1 || undrawnFrames_ == MAX_UNDRAWN_FRAMES;
  undrawnFrames_ = isDrawn ? 0 : undrawnFrames_ + 1;
  return isDrawn;
}
