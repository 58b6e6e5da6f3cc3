/*
 * Shows the progress of an update and, after a failure, a choice that both buttons and a countdown
 * can make. All three go through continueWith().
 */
#include "boot/update_view.h"

#include "core/texts.h"
#include "engine/scene/action.h"

UpdateView::UpdateView() : View("updateView") {
  name("updateView");
  makeFullScreen();
  scaleBackground("background");
  show("waysOn", false);
}

void UpdateView::showFailure(std::string_view reason, int retrySeconds, std::function<void()> retry, std::function<void()> skip) {
  setTips(texts("UpdateView.text1", reason, retrySeconds));
  show("waysOn", true);
  // Copies `retry`, because the countdown below takes the original.
  onTap("againBtn", [this, retry] { continueWith(retry); });
  onTap("skipBtn", [this, skip = std::move(skip)] { continueWith(skip); });
  run(sequence(delay(static_cast<float>(retrySeconds)), call([this, retry = std::move(retry)] { continueWith(retry); })));
}

void UpdateView::continueWith(const std::function<void()>& action) {
  // Stops the countdown, which would otherwise try again after the player has already chosen.
  stopActions();
  show("waysOn", false);
  action();
}
