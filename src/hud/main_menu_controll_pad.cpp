/*
 * Turns touches on the ring into a direction of length one, or zero when the thumb is lifted or
 * near the middle. Each touch event moves the knob and overwrites globalData.joystickDirection.
 */
#include "hud/main_menu_controll_pad.h"

#include <cmath>

#include "core/global_data.h"

namespace {
constexpr Point PAD_POSITION{144, 144};
// The radius is the square root of 250, about 16.
constexpr float DEAD_ZONE = 250;  // squared distance from the middle to ignore, because a resting thumb trembles
constexpr float MAX_KNOB_OFFSET = 90;
constexpr float MIN_TOUCH_SIZE = 200;  // because the thumb also comes down beside the ring
}  // namespace

MainMenuControllPad::MainMenuControllPad() {
  position(PAD_POSITION);
  add(*ring_);
  add(*knob_);
  knob_->name("padKnob");
  knob_->frame("ui_padBtn.png");
  ring_->frame("ui_controllPadSmall.png");
  ring_->touchable(true);
  ring_->minTouchSize(MIN_TOUCH_SIZE, MIN_TOUCH_SIZE);
  ring_->onTouch([this](const Touch& touch) { steer(touch); });
}

void MainMenuControllPad::steer(const Touch& touch) {
  bool isHeld = touch.phase != Phase::Ended && touch.phase != Phase::Cancelled;
  Point offset = touch.now - PAD_POSITION;
  float squaredDistance = offset.x * offset.x + offset.y * offset.y;
  bool isSteering = isHeld && squaredDistance > DEAD_ZONE;
  // An offset of (30, 40) has the length 50 and gives (0.6, 0.8). The knob goes to (54, 72), and
  // the joystick direction is (0.6, -0.8), with y reversed.
  Point direction = isSteering ? offset * (1 / std::sqrt(squaredDistance)) : Point{};
  ring_->frame(isHeld ? "ui_controllPad.png" : "ui_controllPadSmall.png");
  knob_->position(MAX_KNOB_OFFSET * direction.x, MAX_KNOB_OFFSET * direction.y);
  globalData.joystickDirection = {direction.x, -direction.y};
}
