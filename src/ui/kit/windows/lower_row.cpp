#include "ui/kit/windows/lower_row.h"

#include <algorithm>

#include "engine/app/app.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"

constexpr float FADED_ENDS = 40;  // two messages may overlap by this width, because the ends of their backgrounds are faded

// If y() is above 0, the scene is moved up, and the keyboard of a phone covers the lower edge.
bool LowerRow::isUsed() const { return layers().hasWindow() && app().scene()->y() <= 0; }

bool LowerRow::place(Widget& word, Rank rank, Point overTheWorld) {
  auto isIt = [&](auto& other) { return other.widget.get() == &word; };
  auto isShown = [](Widget& other) { return other.visible() && other.enabled() && other.onScene(); };
  std::erase_if(words_, [&](auto& other) { return !other.widget || (isIt(other) && !(isUsed() && isShown(word))); });
  // Story dialogues and arena fights hide the HUD, and have their own texts at the lower edge.
  if (LoadingView::isUp() || !layers().fixUIContainer->parent()) return false;
  if (!isUsed()) {
    word.position(overTheWorld);
    return true;
  }
  bool isNew = std::ranges::none_of(words_, isIt);
  if (isNew) words_.insert(std::ranges::upper_bound(words_, rank, {}, &Word::rank), {word, rank});
  float room = app().windowSize().w - FADED_ENDS, taken = 0, before = -1;
  for (auto& other : words_) {
    float width = other.widget->windowRect().w - FADED_ENDS;
    if (taken + width > room || !(isIt(other) || isShown(*other.widget))) continue;
    if (isIt(other)) before = taken;
    taken += width;
  }
  if (before < 0) return false;
  Rect now = word.windowRect();
  float way = (room - taken) / 2 + before - now.x;
  word.position(word.x() + (isNew ? way : way / 4), word.y() - now.y);  // messages that are already visible move gradually
  return true;
}
