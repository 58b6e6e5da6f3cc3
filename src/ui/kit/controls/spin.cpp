/*
 * Runs a spin tick by tick until its picture comes to rest or no result arrives in time. start()
 * resets the shared state, lets the subclass prepare in begin() and registers tick(), which calls
 * step() each time. pickReturn() only stores the result; the subclasses read it in step() and
 * begin to slow down from then on.
 */
#include "ui/kit/controls/spin.h"

#include <cmath>

#include "core/ticks.h"
#include "data/static/welfare/wheel_template.h"
#include "engine/base/chance.h"
#include "engine/scene/node.h"
#include "engine/services/services.h"
#include "engine/services/socket.h"
#include "ui/kit/view.h"

namespace {
// The arrow, in degrees and degrees per frame.
constexpr int SECTOR_ANGLE = 45, MAX_SPEED = 12, MAX_SCATTER = 6;
constexpr int FULL_SPEED_FRAMES = 120;  // after the result
// The light.
constexpr int MIN_PAUSE_FRAMES = 2, MAX_PAUSE_FRAMES = 8, SLOTS_PER_PAUSE = 4;
}  // namespace

Spin::Spin(View& screen, int cellCount, Callbacks callbacks) : cellCount_(cellCount), callbacks_(std::move(callbacks)) {
  screen.onDispose(&Spin::cancel, this);
}

void Spin::start() {
  isRunning_ = true;
  result_ = 0;
  waitedSeconds_ = 0;
  begin();
  ticks().addTick(&Spin::tick, this);
}

void Spin::pickReturn(int cell) {
  bool isExpected = isRunning_ && result_ == 0;
  if (isExpected && cell >= 1 && cell <= cellCount_) result_ = cell;
}

void Spin::cancel() {
  ticks().removeTick(&Spin::tick, this);
  // Only the first call in a spin finds the flag set, so a second cancel() requests nothing.
  bool wasRunning = std::exchange(isRunning_, false);
  if (wasRunning && serverSocket().isConnected()) callbacks_.requestPrize();
}

void Spin::tick(double seconds) {
  waitedSeconds_ += seconds;
  bool isMoving = step();
  // The time limit counts only while there is no result.
  if (isMoving && (result_ > 0 || waitedSeconds_ < RESULT_TIMEOUT_SECONDS)) return;
  cancel();
  callbacks_.onStop();
}

ArrowSpin::ArrowSpin(View& screen, Node& arrow, Wheel wheel, Callbacks callbacks)
    : Spin(screen, WHEEL_CELLS, std::move(callbacks)), arrow_(arrow), wheel_(wheel) {}

// rotation_ is kept, so the next spin starts where the arrow rests. slowDownFrame_ may be old,
// because step() sets it anew before reading it.
void ArrowSpin::begin() {
  speed_ = MAX_SPEED;
  framesSinceResult_ = 0;
}

bool ArrowSpin::step() {
  if (result() > 0) ++framesSinceResult_;
  if (framesSinceResult_ == FULL_SPEED_FRAMES) {
    int target = (result() + wheel_.leadSectors) * SECTOR_ANGLE + static_cast<int>(chance::integer(0, MAX_SCATTER - 1));
    int angleLeft = (target - rotation_ + 360) % 360;
    // Rounds to the nearest frame. Result 3, no lead sectors and a scatter of 2 give a target of
    // 137 degrees. From 100 degrees, 37 are left, which is 3 frames at full speed, so the arrow
    // slows down from frame 123.
    slowDownFrame_ = FULL_SPEED_FRAMES + (angleLeft + MAX_SPEED / 2) / MAX_SPEED;
  } else if (framesSinceResult_ > FULL_SPEED_FRAMES && framesSinceResult_ >= slowDownFrame_) {
    // With 10 frames per speed, the arrow still turns 651 degrees from here, so the target above
    // is where braking begins, not where the arrow rests.
    speed_ = MAX_SPEED - 1 - (framesSinceResult_ - slowDownFrame_) / wheel_.framesPerSpeed;
  }
  rotation_ = (rotation_ + speed_) % 360;
  arrow_.rotation(static_cast<float>(rotation_));
  return speed_ > 1;
}

void LightRun::begin() {
  pauseFrames_ = MIN_PAUSE_FRAMES;
  waitedFrames_ = 0;
}

bool LightRun::step() {
  // A pause of 2 moves the light on every third frame, because the counter has to exceed it.
  if (++waitedFrames_ > pauseFrames_) {
    waitedFrames_ = 0;
    litSlotNumber_ = litSlotNumber_ % slotCount_ + 1;
    if (result() > 0 && litSlotNumber_ % SLOTS_PER_PAUSE == 0) ++pauseFrames_;
    showLight_(litSlotNumber_);
  }
  // The pause needs six increases to get from 2 to 8. After that the light goes on until it
  // reaches the slot of the result.
  return pauseFrames_ < MAX_PAUSE_FRAMES || litSlotNumber_ != result();
}
