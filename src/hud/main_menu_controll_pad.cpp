#include "hud/main_menu_controll_pad.h"

#include <cmath>

#include "core/global_data.h"

namespace {
constexpr Point CENTRE{144, 144};
constexpr float DEAD_ZONE = 250;  // squared: a resting thumb trembles
constexpr float KNOB_WAY = 90;
constexpr float REACH = 200;  // a thumb comes down beside the ring, too
constexpr double RELEASED = 1000;
}  // namespace

MainMenuControllPad::MainMenuControllPad() {
  position(CENTRE);
  add(*ring_);
  add(*knob_);
  knob_->name("padKnob");
  knob_->frame("ui_padBtn.png");
  ring_->frame("ui_controllPadSmall.png");
  ring_->touchable(true);
  ring_->touchRoom(REACH, REACH);
  ring_->onTouch([this](const Touch& touch) { steer(touch); });
}

void MainMenuControllPad::steer(const Touch& touch) {
  if (touch.phase == Phase::Ended || touch.phase == Phase::Cancelled) return release();
  if (touch.phase == Phase::Began) ring_->frame("ui_controllPad.png");
  Point way = touch.now - CENTRE;
  if (way.x * way.x + way.y * way.y <= DEAD_ZONE) {
    globalData.touchWalkValue = RELEASED;
    knob_->position(0, 0);
    return;
  }
  double angle = std::atan2(way.y, way.x);
  globalData.touchWalkValue = angle;
  knob_->position(KNOB_WAY * static_cast<float>(std::cos(angle)), KNOB_WAY * static_cast<float>(std::sin(angle)));
}

void MainMenuControllPad::release() {
  ring_->frame("ui_controllPadSmall.png");
  knob_->position(0, 0);
  globalData.touchWalkValue = RELEASED;
}
