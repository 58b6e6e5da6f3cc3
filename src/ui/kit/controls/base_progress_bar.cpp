/*
 * Fills a bar by the server clock rather than by counting frames, so that its duration does not
 * depend on the frame rate. Each tick compares the time passed with the total, and at the end the
 * bar disposes of itself.
 */
#include "ui/kit/controls/base_progress_bar.h"

#include "core/event.h"
#include "core/events/global.h"
#include "core/ticks.h"
#include "data/model/server_clock.h"

constexpr float MARKER_START = 20, MARKER_DISTANCE = 206;

BaseProgressBar::BaseProgressBar(int64_t milliseconds, ProgressType::Type busyWith, std::string_view text)
    : View("progressBar"), type(busyWith), startMs_(serverMs()), totalMs_(milliseconds) {
  name("progressBar");
  set("label", text);
  showPercent("bar", 0);
  ticks().addTick(&BaseProgressBar::tick, this);
}

void BaseProgressBar::tick() {
  int64_t passed = serverMs() - startMs_;
  // A total of 0 ends the bar at its first tick, before the division.
  if (passed >= 0 && passed < totalMs_) {
    float done = static_cast<float>(passed) / static_cast<float>(totalMs_);
    showPercent("bar", 100 * done);
    // Halfway, the marker is at 20 + 206 * 0.5 = 123.
    at<Widget>("sliderIcon").x(MARKER_START + MARKER_DISTANCE * done);
    return;
  }
  dispose();
  // A bar of the type Watched ends without an event.
  if (type != Watched) bus().dispatch(GlobalEventType::progress_complete, type);
}
