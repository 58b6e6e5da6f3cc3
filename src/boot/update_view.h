#pragma once
// The screen while the game starts, updates or downloads more pictures: a progress bar, a line of text, and after a failure the buttons to
// continue.
#include <functional>
#include <string_view>

#include "ui/kit/view.h"

class UpdateView : public View {
 public:
  UpdateView();
  void setProgress(float value) { showPercent("loadingBar", value); }
  void setTips(std::string_view text) { set("tipLabel", text); }

  // Shows the reason, and buttons to try again or to continue without the download. Tries again by itself after `retrySeconds`.
  void showFailure(std::string_view reason, int retrySeconds, std::function<void()> retry, std::function<void()> skip);
  void continueWith(const std::function<void()>& action);  // hides the buttons and stops the countdown first
};
