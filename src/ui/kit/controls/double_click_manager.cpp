#include "ui/kit/controls/double_click_manager.h"

#include "core/ticks.h"

namespace {
constexpr int64_t DELAY = 300;
}

void DoubleClickManager::addClick(Widget& object, std::function<void()> singleClick, std::function<void()> doubleClick) {
  int64_t now = ticks().currentTime();
  if (lastClickObj_.get() == &object && now - lastClickTime_ < DELAY) {
    clear();
    return doubleClick();
  }
  report();
  lastClickObj_ = object;
  lastClickTime_ = now;
  singleClick_ = std::move(singleClick);
  ticks().addTick(&DoubleClickManager::tick, this);
}

void DoubleClickManager::clear() {
  lastClickObj_ = {};
  ticks().removeTick(&DoubleClickManager::tick, this);
}

void DoubleClickManager::tick() {
  if (ticks().currentTime() - lastClickTime_ >= DELAY) report();
}

void DoubleClickManager::report() {
  bool waiting = static_cast<bool>(lastClickObj_);  // false if the tapped widget has been destroyed
  auto singleClick = std::move(singleClick_);
  clear();
  if (waiting) singleClick();
}
