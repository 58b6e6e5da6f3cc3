/*
 * Slides a line of text through a clipped strip, then disposes of itself and reports the end.
 */
#include "hud/scroll_label.h"

#include <algorithm>
#include <utility>

#include "ui/kit/text/rich_label.h"

namespace {
constexpr float START_DELAY_SECONDS = 2, END_DELAY_SECONDS = 3;  // a line that fits is shown for the sum of both
constexpr float POINTS_PER_SECOND = 120;
}  // namespace

ScrollLabel::ScrollLabel(RichLabel& line, Size strip, const Owner& owner, std::function<void()> onEnd)
    : owner_(owner.lifeLine()), onEnd_(std::move(onEnd)) {
  name("marquee");
  size(strip.w, strip.h);
  clip(true);
  line.y((strip.h - line.size().h) / 2);
  add(line);
  float hiddenWidth = line.size().w - strip.w;
  line.run(sequence(delay(START_DELAY_SECONDS), moveTo(hiddenWidth / POINTS_PER_SECOND, {std::min(0.f, -hiddenWidth), line.y()}),
                    delay(END_DELAY_SECONDS), call([this] { dispose(); })));
}

void ScrollLabel::dispose() {
  Layout::dispose();
  // Emptying onEnd_ first keeps a second dispose() from calling it again.
  auto onEnd = std::exchange(onEnd_, nullptr);
  if (onEnd && owner_.isAlive()) onEnd();
}
