#include "boot/update_view.h"

#include "core/texts.h"
#include "engine/scene/action.h"

UpdateView::UpdateView() : View("updateView") {
  name("updateView");
  coverWindow();
  fillWindow("background");
  show("waysOn", false);
}

void UpdateView::fail(std::string_view why, int seconds, std::function<void()> again, std::function<void()> without) {
  setTips(texts("UpdateView.text1", why, seconds));
  show("waysOn", true);
  onTap("againBtn", [this, again] { goOn(again); });
  onTap("skipBtn", [this, without = std::move(without)] { goOn(without); });
  run(sequence(delay(static_cast<float>(seconds)), call([this, again = std::move(again)] { goOn(again); })));
}

void UpdateView::goOn(const std::function<void()>& way) {
  auto taken = way;  // a copy, because the next failure replaces the button's callback
  stopActions();
  show("waysOn", false);
  taken();
}
