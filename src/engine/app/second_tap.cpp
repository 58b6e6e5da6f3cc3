#include "engine/app/second_tap.h"

#include <algorithm>
#include <cmath>

#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "engine/scene/sprite.h"

namespace {
// REST: milliseconds for which touches are ignored after the screen has changed. WATCHED: milliseconds for which the place of a tap is
// watched for such changes; long, because they come late on a slow connection.
constexpr int64_t REST = 300, WATCHED = 2000;
constexpr int64_t DOUBLE_TAP = 200;  // ms; short, because a player who upgrades repeatedly taps five times a second
constexpr float REACH = 40;          // how far the second tap may be from the first, in points

bool near(Point one, Point other) { return std::hypot(one.x - other.x, one.y - other.y) < REACH; }

// The caption of a button without its digits, because a count in it may change: "升级 3/10". A widget that was invisible when it was
// touched counts as a different widget when it appears.
std::string captionOf(const Widget* widget) {
  if (widget && !widget->visible()) return "unseen";
  auto* button = dynamic_cast<const Button*>(widget);
  std::string text = button ? button->text() : "";
  std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });
  return text;
}

void readAll(const Node& node, std::string& words) {
  if (auto* widget = dynamic_cast<const Widget*>(&node)) words += widget->text() + "\n";
  for (auto& child : node.children()) readAll(*child, words);
}

// All texts of the row in which a widget is. When a list is refilled, they show whether the new button belongs to the same row.
std::string rowOf(const Widget* widget) {
  std::string words = widget ? widget->name() + "\n" : "";
  if (widget && widget->parent()) readAll(*widget->parent(), words);
  return words;
}
}  // namespace

SecondTap::Seen::Seen(Widget* seen) : widget(seen), words(captionOf(seen)), row(rowOf(seen)) {}

bool SecondTap::Seen::is(const Widget* other) const {
  return widget.get() == other && other ? words == captionOf(other) : row == rowOf(other);
}

void SecondTap::touched(Point at, Widget* widget) {
  place_ = at;
  first_ = now_ = Seen(widget);
  touchedAt_ = timeMs();
  changedAt_ = touchedAt_ - REST;
}

void SecondTap::watch() {
  if (!place_ || timeMs() - touchedAt_ > WATCHED) return forget();
  Widget* there = touches().under(*place_);
  if (now_.is(there)) return;
  now_ = Seen(there);
  changedAt_ = timeMs();
}

void SecondTap::changes(Rect area) {
  std::erase_if(changed_, [](auto& change) { return timeMs() - change.at >= REST; });
  changed_.push_back({area, timeMs()});
}

bool SecondTap::isAstray(Point at, const Widget* widget) {
  watch();
  if (place_ && near(at, *place_)) return timeMs() - changedAt_ < REST && !first_.is(widget);
  return std::ranges::any_of(changed_, [at](auto& change) { return change.area.holds(at) && timeMs() - change.at < REST; });
}

bool SecondTap::repeats(const std::string& deed) {
  if (!place_) return false;
  if (done_ && done_->deed == deed && near(done_->place, *place_) && timeMs() - done_->at < DOUBLE_TAP) return true;
  done_ = {deed, *place_, timeMs()};
  return false;
}
