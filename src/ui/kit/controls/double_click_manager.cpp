/*
 * Holds back one tap until it is clear whether a second one follows. addClick() either completes a
 * double tap or stores the new tap, which tick() reports when its time is over.
 */
#include "ui/kit/controls/double_click_manager.h"

#include "core/ticks.h"

namespace {
constexpr int64_t DOUBLE_TAP_MS = 300;
}

void DoubleClickManager::addClick(Widget& object, std::function<void()> singleClick, std::function<void()> doubleClick) {
  int64_t frameMs = ticks().currentTime();
  if (lastClickObj_.get() == &object && frameMs - lastClickTime_ < DOUBLE_TAP_MS) {
    // Forgets the first tap, so that a quick third one starts anew.
    clear();
    return doubleClick();
  }
  // Only one tap can wait, so one on another widget is reported now instead of being lost.
  reportSingleClick();
  lastClickObj_ = object;
  lastClickTime_ = frameMs;
  singleClick_ = std::move(singleClick);
  ticks().addTick(&DoubleClickManager::tick, this);
}

void DoubleClickManager::clear() {
  lastClickObj_ = {};
  ticks().removeTick(&DoubleClickManager::tick, this);
}

void DoubleClickManager::tick() {
  if (ticks().currentTime() - lastClickTime_ >= DOUBLE_TAP_MS) reportSingleClick();
}

void DoubleClickManager::reportSingleClick() {
  bool isPending = static_cast<bool>(lastClickObj_);  // false if the tapped widget has been destroyed
  auto singleClick = std::move(singleClick_);
  // Comes before the callback, so that a tap added by the callback is not erased.
  clear();
  if (isPending) singleClick();
}
