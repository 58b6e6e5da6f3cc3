/*
 * Queues simulated touches, typing and keys as closures, and performs at most one per frame
 * through the touches() and textInput() that real input uses. Outside a frame, a call runs one
 * frame for each queued action before it returns; inside one, it only queues. input::step() calls
 * runNextFingerAction() once SDL's events are handled.
 */
#include "engine/app/finger.h"

#include <deque>

#include "engine/app/app.h"
#include "engine/app/text_input.h"
#include "engine/app/touches.h"
#include "engine/base/log.h"

Finger finger;

namespace {
std::deque<std::function<void()>> pendingActions;  // one is performed per frame

// Performs the action in a frame of its own: immediately if no frame is running, otherwise in a later frame.
void runInOwnFrame(std::function<void()> action) {
  pendingActions.push_back(std::move(action));
  if (app().isInFrame()) return;
  app().runFrames(static_cast<int>(pendingActions.size()));
  pendingActions.clear();
}
}  // namespace

void runNextFingerAction() {
  if (pendingActions.empty()) return;
  // The action leaves the queue before it runs, so frames run from inside it cannot repeat it.
  auto action = std::move(pendingActions.front());
  pendingActions.pop_front();
  action();
}

void Finger::press(Point window, int fingerNumber) {
  // The flag is copied at the call, because it may change before a queued action runs.
  runInOwnFrame([=, hasTapGuard = hasTapGuard] {
    if (!hasTapGuard) touches().acceptNextTouch();
    touches().press(fingerNumber, window);
  });
}

void Finger::move(Point window, int fingerNumber) {
  runInOwnFrame([=] { touches().move(fingerNumber, window); });
}

void Finger::lift(int fingerNumber) {
  runInOwnFrame([=] { touches().lift(fingerNumber); });
}

void Finger::tap(Point window) {
  press(window);
  lift();
}

void Finger::tap(Widget& widget) {
  if (!widget.onScene()) return logLine("Nothing to tap: " + widget.name() + " is not on the scene");
  tap(Touches::middle(widget));
}

void Finger::drag(Point from, Point to, int frames) {
  press(from);
  // From x = 0 to 80 in 8 frames, x is 10, 20 and so on up to exactly 80.
  for (int i = 1; i <= frames; ++i) move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
  constexpr int STILL_FRAMES = 6;  // otherwise the view would scroll on
  for (int i = 0; i < STILL_FRAMES; ++i) runInOwnFrame([] {});
  lift();
}

void Finger::type(std::string_view text) {
  runInOwnFrame([text = std::string(text)] { textInput().insert(text); });
}

void Finger::pressKey(std::string_view name) {
  runInOwnFrame([name = std::string(name)] { textInput().onKey(name); });
}

Widget* Finger::widgetAt(Point window) const { return touches().widgetAt(window); }
