#include "ui/kit/windows/tab_group.h"

#include "core/sounds.h"
#include "engine/base/find.h"
#include "ui/kit/windows/tab_button.h"

namespace {
struct TabForm {
  TabButton::Look look;
  Point step;
  float width;  // 0 = width of the picture
};
constexpr TabForm FORMS[] = {
    {TabButton::Top, {173, 0}, 0}, {TabButton::Side, {0, -73}, 0}, {TabButton::Side, {0, -63}, 142}, {TabButton::Tall, {0, -93}, 0}};
}  // namespace

void TabGroup::setData(const std::vector<std::string>& labels, std::function<void(int)> onChange, int index, float width) {
  onChange_ = std::move(onChange);
  if (width <= 0) width = FORMS[direction_].width;
  for (const std::string& label : labels) {
    auto button = make<TabButton>(label, FORMS[direction_].look);
    if (width > 0) button->setWidth(width);
    buttons_.push_back(button);
    button->onTap([this, tabNumber = static_cast<int>(buttons_.size())] {
      sounds::playSound(sounds::BTN);
      setIndex(tabNumber);
    });
    add(*button);
  }
  btnLayout();
  setIndex(index);
}

void TabGroup::setIndex(int index) {
  if (index == index_) return;
  index_ = index;
  for (auto [number, button] : numbered(buttons_)) button->setSelected(number == index);
  if (onChange_) onChange_(index);
}

void TabGroup::setTabLabel(int index, std::string_view text) { button(index).text(text); }

void TabGroup::setTabEnable(int index, bool visible) {
  if (button(index).enabled() == visible) return;
  button(index).enabled(visible);
  btnLayout();
  if (index != index_) return;
  for (auto [number, each] : numbered(buttons_))
    if (each->enabled()) return setIndex(number);
}

void TabGroup::btnLayout() {
  Point position;
  for (auto& button : buttons_) {
    if (!button->enabled()) continue;
    button->position(position);
    position = position + FORMS[direction_].step;
  }
}
