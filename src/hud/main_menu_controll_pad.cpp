#include "hud/main_menu_controll_pad.h"

#include <cmath>

#include "core/global_data.h"

namespace {
constexpr Point CENTRE{144, 144};
constexpr float DEAD_ZONE = 16;  // pixels of movement to ignore, because a resting thumb trembles
constexpr float KNOB_WAY = 90;
constexpr float REACH = 200;  // least width and height of the touch area in pixels, because the thumb also comes down beside the ring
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
  bool held = touch.phase != Phase::Ended && touch.phase != Phase::Cancelled;
  Point way = touch.now - CENTRE;
  float far = std::hypot(way.x, way.y);
  way = held && far > DEAD_ZONE ? way * (1 / far) : Point{};
  ring_->frame(held ? "ui_controllPad.png" : "ui_controllPadSmall.png");
  knob_->position(KNOB_WAY * way.x, KNOB_WAY * way.y);
  globalData.padWay = {way.x, -way.y};
}
