/*
 * Plays an emoji by changing its picture every few ticks. The constructor shows the first frame
 * and registers showNextFrame, which goes round the list.
 */
#include "ui/kit/text/face_item.h"

#include "core/ticks.h"
#include "data/static/people/face_info.h"
#include "engine/base/text.h"

namespace {
constexpr int TICKS_PER_FRAME = 3;
constexpr float SIZE = 24;
}  // namespace

FaceItem::FaceItem(int face) : frames_(FaceInfo::getFrames(face)) {
  anchor(0, 0);
  size(SIZE, SIZE);
  // Without frames nothing is registered, so showNextFrame never divides by zero.
  if (frames_.empty()) return;
  showFrame();
  ticks().callEvery(TICKS_PER_FRAME, &FaceItem::showNextFrame, this);
}

void FaceItem::showNextFrame() {
  size_t previousFrame = currentFrame_;
  currentFrame_ = (currentFrame_ + 1) % frames_.size();
  // Frame lists may repeat a picture to hold it longer; it is not set again then.
  if (frames_[currentFrame_] != frames_[previousFrame]) showFrame();
}

void FaceItem::showFrame() { frame(formatText("face/%s.png", frames_[currentFrame_])); }
