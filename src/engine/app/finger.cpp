#include "engine/app/finger.h"

#include <deque>

#include "engine/app/app.h"
#include "engine/app/text_input.h"
#include "engine/app/touches.h"
#include "engine/base/log.h"

Finger finger;

namespace {
std::deque<std::function<void()>> waiting;  // actions to perform, one per frame

// Performs `what` in a frame of its own: immediately if no frame is running, otherwise in a later frame.
void inFrame(std::function<void()> what) {
  waiting.push_back(std::move(what));
  if (app().inFrame()) return;
  app().frames(static_cast<int>(waiting.size()));
  waiting.clear();
}
}  // namespace

void stepFinger() {
  if (waiting.empty()) return;
  auto what = std::move(waiting.front());
  waiting.pop_front();
  what();
}

void Finger::press(Point window, int number) {
  inFrame([=, hurried = hurried] {
    if (!hurried) touches().isFirst();
    touches().down(number, window);
  });
}

void Finger::move(Point window, int number) {
  inFrame([=] { touches().move(number, window); });
}

void Finger::lift(int number) {
  inFrame([=] { touches().up(number); });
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
  for (int i = 1; i <= frames; ++i) move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
  for (int i = 0; i < 6; ++i) inFrame([] {});  // holds still, so that nothing scrolls on
  lift();
}

void Finger::type(std::string_view text) {
  inFrame([text = std::string(text)] { textInput().typed(text); });
}

void Finger::key(std::string_view name) {
  inFrame([name = std::string(name)] { textInput().key(name); });
}

Widget* Finger::under(Point window) const { return touches().under(window); }
