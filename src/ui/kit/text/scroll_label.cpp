#include "ui/kit/text/scroll_label.h"

#include <algorithm>
#include <utility>

#include "ui/kit/text/rich_label.h"

namespace {
constexpr float REST = 2, REST_AT_END = 3;  // seconds before and after the scrolling; a line that fits is shown for the sum of both
constexpr float SPEED = 120;                // points per second
}  // namespace

ScrollLabel::ScrollLabel(RichLabel& line, Size strip, const Owner& owner, std::function<void()> ended)
    : owner_(owner.lifeLine()), ended_(std::move(ended)) {
  name("marquee");
  size(strip.w, strip.h);
  clip(true);
  line.y((strip.h - line.size().h) / 2);
  add(line);
  float beyond = line.size().w - strip.w;
  line.run(
      sequence(delay(REST), moveTo(beyond / SPEED, {std::min(0.f, -beyond), line.y()}), delay(REST_AT_END), call([this] { dispose(); })));
}

void ScrollLabel::dispose() {
  Ref<Node> held(this);
  Layout::dispose();
  auto ended = std::exchange(ended_, nullptr);
  if (ended && owner_.alive()) ended();
}
