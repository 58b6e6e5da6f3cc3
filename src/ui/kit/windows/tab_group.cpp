/*
 * Builds a line of tab buttons and keeps one of them selected. Taps and outside calls both go
 * through setIndex(), which updates the buttons and then tells onChange_. A hidden tab keeps its
 * number, but btnLayout() closes the gap.
 */
#include "ui/kit/windows/tab_group.h"

#include "core/sounds.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "ui/kit/windows/tab_button.h"

namespace {
struct TabForm {
  TabButton::Look look;
  Point step;
  float width;  // 0 = width of the picture
};
// Indexed by direction_, so the order matters.
constexpr TabForm FORMS[] = {
    {TabButton::Top, {173, 0}, 0}, {TabButton::Side, {0, -73}, 0}, {TabButton::Side, {0, -63}, 142}, {TabButton::Tall, {0, -93}, 0}};
}  // namespace

void TabGroup::setData(const std::vector<std::string>& labels, std::function<void(int)> onChange, int tabNumber, float width) {
  onChange_ = std::move(onChange);
  // If the form's width is 0 too, setWidth() is not called.
  if (width <= 0) width = FORMS[direction_].width;
  for (const std::string& label : labels) {
    auto button = make<TabButton>(label, FORMS[direction_].look);
    if (width > 0) button->setWidth(width);
    buttons_.push_back(button);
    // The size is read after push_back(), so the first tab gets number 1.
    button->onTap([this, tabNumber = static_cast<int>(buttons_.size())] {
      sounds::playSound(sounds::BTN);
      setIndex(tabNumber);
    });
    add(*button);
  }
  btnLayout();
  setIndex(tabNumber);
}

void TabGroup::setIndex(int tabNumber) {
  if (tabNumber == selectedNumber_) return;
  // Stored before onChange_ runs, so a handler that selects the same tab again returns at once
  // instead of recursing.
  selectedNumber_ = tabNumber;
  for (auto [number, button] : numbered(buttons_)) button->setSelected(number == tabNumber);
  if (onChange_) onChange_(tabNumber);
}

void TabGroup::setTabLabel(int tabNumber, std::string_view text) { button(tabNumber).text(text); }

void TabGroup::setTabEnable(int tabNumber, bool visible) {
  if (button(tabNumber).enabled() == visible) return;
  button(tabNumber).enabled(visible);
  btnLayout();
  if (tabNumber != selectedNumber_) return;
  // If the selected tab was hidden, the first visible one takes over: with 1 selected, hiding 1
  // selects 2. If none is visible, the selection stays.
  for (auto [number, each] : numbered(buttons_))
    if (each->enabled()) return setIndex(number);
}

void TabGroup::onSceneChange(bool onScene) {
  for (auto [number, button] : numbered(buttons_))
    if (onScene && button->enabled() && button->windowRect().y < 0) logLine(formatText("There is no room for tab %s", number));
}

void TabGroup::btnLayout() {
  Point position;
  for (auto& button : buttons_) {
    // Hidden tabs take no step: in the first form without tab 2, tab 3 stands 173 from tab 1.
    if (!button->enabled()) continue;
    button->position(position);
    position = position + FORMS[direction_].step;
  }
}
