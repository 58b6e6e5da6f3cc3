#include "ui/kit/windows/lower_row.h"

#include <algorithm>
#include <optional>

#include "engine/app/app.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"

constexpr float MESSAGE_OVERLAP = 40;  // two messages may overlap by this width, because the ends of their backgrounds are faded

// If y() is above 0, the scene is moved up, and the keyboard of a phone covers the lower edge.
bool LowerRow::isUsed() const { return layers().hasWindow() && app().scene()->y() <= 0; }

bool LowerRow::makeRoomFor(Widget& message, Priority priority, Point positionWithoutWindow) {
  auto isThis = [&](auto& other) { return other.widget.get() == &message; };
  auto isShown = [](Widget& other) { return other.visible() && other.enabled() && other.onScene(); };
  bool keepsItsPlace = isUsed() && isShown(message);
  std::erase_if(messages_, [&](auto& other) { return !other.widget || (isThis(other) && !keepsItsPlace); });
  // Story dialogues and arena fights hide the HUD, and have their own texts at the lower edge.
  if (LoadingView::isShown() || !layers().fixUIContainer->parent()) return false;
  if (!isUsed()) {
    message.position(positionWithoutWindow);
    return true;
  }
  bool isNew = std::ranges::none_of(messages_, isThis);
  if (isNew) messages_.insert(std::ranges::upper_bound(messages_, priority, {}, &Message::priority), {message, priority});
  float rowWidth = app().windowSize().w - MESSAGE_OVERLAP, usedWidth = 0;
  std::optional<float> offset;  // of this message in the row
  for (auto& other : messages_) {
    float width = other.widget->windowRect().w - MESSAGE_OVERLAP;
    bool needsRoom = isThis(other) || isShown(*other.widget);
    if (!needsRoom || usedWidth + width > rowWidth) continue;
    if (isThis(other)) offset = usedWidth;
    usedWidth += width;
  }
  if (!offset) return false;
  Rect current = message.windowRect();
  float distance = (rowWidth - usedWidth) / 2 + *offset - current.x;
  float step = isNew ? distance : distance / 4;  // messages that are already visible move gradually
  message.position(message.x() + step, message.y() - current.y);
  return true;
}
