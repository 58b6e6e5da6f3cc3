#pragma once
// The screen while the game starts, updates or downloads more pictures: a progress bar, a line of text, and after a failure the buttons to
// continue.
#include <functional>
#include <string_view>

#include "ui/kit/view.h"

class UpdateView : public View {
 public:
  UpdateView();
  void setProgress(float value) { percent("loadingBar", value); }
  void setTips(std::string_view text) { set("tipLabel", text); }

  // Shows the reason, and buttons to try again or to continue without the download. Tries again by itself after `seconds`.
  void fail(std::string_view why, int seconds, std::function<void()> again, std::function<void()> without);
  void goOn(const std::function<void()>& way);  // hides the buttons, stops the countdown and calls `way`
};
