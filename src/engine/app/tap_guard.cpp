#include "engine/app/tap_guard.h"

#include <algorithm>
#include <cmath>

#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "engine/scene/sprite.h"

namespace {
constexpr int64_t IGNORE_AFTER_CHANGE_MS = 300;
constexpr int64_t WATCH_TAPPED_POINT_MS = 2000;  // long, because changes of the screen come late on a slow connection
constexpr int64_t MAX_DOUBLE_TAP_MS = 200;       // short, because a player who upgrades repeatedly taps five times a second
constexpr float MAX_DOUBLE_TAP_DISTANCE = 40;

bool isNear(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y) < MAX_DOUBLE_TAP_DISTANCE; }

// The caption of a button without its digits, because a count in it may change: "升级 3/10". A widget that was invisible when it was
// touched counts as a different widget when it appears.
std::string captionOf(const Widget* widget) {
  if (widget && !widget->visible()) return "unseen";
  auto* button = dynamic_cast<const Button*>(widget);
  std::string text = button ? button->text() : "";
  std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });
  return text;
}

void appendTexts(const Node& node, std::string& texts) {
  if (auto* widget = dynamic_cast<const Widget*>(&node)) texts += widget->text() + "\n";
  for (auto& child : node.children()) appendTexts(*child, texts);
}

// All texts of the row in which a widget is. When a list is refilled, they show whether the new button belongs to the same row.
std::string rowTextOf(const Widget* widget) {
  std::string texts = widget ? widget->name() + "\n" : "";
  if (widget && widget->parent()) appendTexts(*widget->parent(), texts);
  return texts;
}
}  // namespace

TapGuard::Target::Target(Widget* target) : widget(target), caption(captionOf(target)), rowText(rowTextOf(target)) {}

bool TapGuard::Target::isSameAs(const Widget* other) const {
  if (other && widget.get() == other) return caption == captionOf(other);
  return rowText == rowTextOf(other);
}

void TapGuard::onTouch(Point at, Widget* widget) {
  tapPosition_ = at;
  tappedTarget_ = currentTarget_ = Target(widget);
  tappedAtMs_ = timeMs();
  targetChangedAtMs_ = tappedAtMs_ - IGNORE_AFTER_CHANGE_MS;
}

void TapGuard::checkLastTap() {
  if (!tapPosition_ || timeMs() - tappedAtMs_ > WATCH_TAPPED_POINT_MS) return forgetTap();
  Widget* widget = touches().widgetAt(*tapPosition_);
  if (currentTarget_.isSameAs(widget)) return;
  currentTarget_ = Target(widget);
  targetChangedAtMs_ = timeMs();
}

void TapGuard::onWindowChange(Rect area, int64_t ignoreMs) {
  std::erase_if(windowChanges_, [](auto& change) { return timeMs() >= change.ignoredUntilMs; });
  windowChanges_.push_back({area, timeMs() + ignoreMs});
}

bool TapGuard::isMisdirected(Point at, Widget* widget) {
  checkLastTap();
  if (tapPosition_ && isNear(at, *tapPosition_)) {
    if (tappedTarget_.isSameAs(widget)) return false;
    if (timeMs() - targetChangedAtMs_ < IGNORE_AFTER_CHANGE_MS) return true;
  }
  return std::ranges::any_of(windowChanges_, [at](auto& change) { return change.area.contains(at) && timeMs() < change.ignoredUntilMs; });
}

bool TapGuard::acceptTap(const std::string& action) {
  if (!tapPosition_) return true;
  bool isRepeated = lastAction_ && lastAction_->name == action && isNear(lastAction_->position, *tapPosition_) &&
                    timeMs() - lastAction_->atMs < MAX_DOUBLE_TAP_MS;
  if (isRepeated) return false;
  lastAction_ = {action, *tapPosition_, timeMs()};
  return true;
}

void TapGuard::forgetTap() {
  tapPosition_ = {};
  lastAction_ = {};
}

void TapGuard::forgetAll() {
  forgetTap();
  windowChanges_.clear();
}
