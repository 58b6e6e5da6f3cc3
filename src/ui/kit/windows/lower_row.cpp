#include "ui/kit/windows/lower_row.h"

#include <algorithm>
#include <utility>

#include "engine/app/app.h"
#include "engine/base/find.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"

constexpr float MESSAGE_OVERLAP = 40;  // two messages may overlap by this width, because the ends of their backgrounds are faded

// If y() is above 0, the scene is moved up, and the keyboard of a phone covers the lower edge.
bool LowerRow::isUsed() const { return layers().hasWindow() && app().scene()->y() <= 0; }

static bool isShown(const Widget& widget) { return widget.visible() && widget.enabled() && widget.onScene(); }

void LowerRow::holdBackNews(Widget& widget) {
  std::erase_if(newsBlockers_, [](auto& other) { return !other; });
  newsBlockers_.emplace_back(widget);
}

bool LowerRow::isHoldingBackNews() const {
  return std::ranges::any_of(newsBlockers_, [](auto& blocker) { return blocker && isShown(*blocker); });
}

void LowerRow::moveAboveObstacles(Widget& message, Priority priority) const {
  constexpr float GAP = 8;
  std::vector<Rect> obstacles;
  for (auto& blocker : newsBlockers_)
    if (blocker && isShown(*blocker)) obstacles.push_back(blocker->windowRect());
  for (auto& other : messages_)
    if (other.priority < priority && isShown(*other.widget)) obstacles.push_back(other.widget->windowRect());
  std::ranges::sort(obstacles, {}, &Rect::y);
  for (Rect obstacle : obstacles) {
    Rect area = message.windowRect();
    if (!area.intersection(obstacle).empty()) message.y(message.y() + obstacle.top() + GAP - area.y);
  }
}

bool LowerRow::makeRoomFor(Widget& message, Priority priority, Point positionWithoutWindow) {
  auto isThis = [&](auto& other) { return other.widget.get() == &message; };
  bool keepsItsPlace = isUsed() && isShown(message);
  std::erase_if(messages_, [&](auto& other) { return !other.widget || (isThis(other) && !keepsItsPlace); });
  // Story dialogues and arena fights hide the HUD, and have their own texts at the lower edge.
  if (LoadingView::isShown() || !layers().fixUIContainer->parent()) return false;
  if (priority == News && isHoldingBackNews() && !isUsed()) return false;
  if (std::ranges::none_of(messages_, isThis))
    messages_.insert(std::ranges::upper_bound(messages_, priority, {}, &Message::priority), {message, priority});
  if (!isUsed()) {
    message.position(positionWithoutWindow);
    moveAboveObstacles(message, priority);
    return true;
  }
  float rowWidth = app().windowSize().w - MESSAGE_OVERLAP, usedWidth = 0;
  std::vector<std::pair<Widget*, float>> row;  // the messages that have room, with their distances from the first one
  for (auto& other : messages_) {
    float width = other.widget->windowRect().w - MESSAGE_OVERLAP;
    bool needsRoom = isThis(other) || isShown(*other.widget);
    if (!needsRoom || usedWidth + width > rowWidth) continue;
    row.emplace_back(other.widget.get(), usedWidth);
    usedWidth += width;
  }
  // All messages move at the same time, so that a new one never covers another.
  for (auto [widget, offset] : row) {
    Rect current = widget->windowRect();
    widget->position(widget->x() + (rowWidth - usedWidth) / 2 + offset - current.x, widget->y() - current.y);
  }
  return contains(row, &message, &std::pair<Widget*, float>::first);
}
