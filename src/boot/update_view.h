#pragma once
// What the player sees while the game starts, updates or fetches more pictures: a bar, a line of text, and after a failure
// the ways to go on.
#include <functional>
#include <string_view>

#include "ui/kit/view.h"

class UpdateView : public View {
 public:
  UpdateView();
  void setProgress(float value) { percent("loadingBar", value); }
  void setTips(std::string_view text) { set("tipLabel", text); }

  // Says why, and offers to try again or to go on without. It tries again by itself after so many seconds.
  void fail(std::string_view why, int seconds, std::function<void()> again, std::function<void()> without);
  void goOn(const std::function<void()>& way);  // no more waiting and no more offers
};
