/*
 * Writes the remaining time into a label each time the CountDown ticks. Both start methods lead to
 * count_, whose ticks go through show, which asks text for the wording of the chosen type. The
 * label is held weakly, so the countdown stops by itself once the label is gone.
 */
#include "ui/kit/text/count_down_label.h"

#include <algorithm>

#include "core/texts.h"
#include "core/words.h"
#include "data/model/server_clock.h"
#include "engine/scene/label.h"
#include "ui/kit/palette.h"

CountDownLabel::CountDownLabel(Label& label, Type type, int redFrom) : label_(label), type_(type), redFrom_(redFrom) {}

void CountDownLabel::start(double seconds, std::function<void()> ended) {
  count_.start(seconds, [this](int secondsLeft) { show(secondsLeft); }, std::move(ended));
}

void CountDownLabel::show(int secondsLeft) {
  if (!label_) return stop();  // the screen has been closed
  label_->text(text(secondsLeft));
  if (secondsLeft <= redFrom_ && redFrom_ > 0) label_->tint(palette::readable(palette::brightVermilion, label_->tint()));
}

std::string CountDownLabel::text(int secondsLeft) const {
  auto& date = *models::systemDateInfo;
  auto formatted = [&](std::string time) { return format_ ? format_(std::move(time)) : time; };
  switch (type_) {
    case Clock:
      if (secondsLeft < SECONDS_PER_DAY) return formatted(date.secondsToDateString(secondsLeft));
      // A format function supplies its own wording, so the word for "left" is omitted. Days are
      // rounded down: a day and a half shows as 1.
      if (format_) return format_(std::to_string(secondsLeft / SECONDS_PER_DAY) + texts(Word::days));
      return texts(Word::left) + std::to_string(secondsLeft / SECONDS_PER_DAY) + texts(Word::days);
    case Seconds: return formatted(std::to_string(secondsLeft));
    case LongClock: return formatted(date.secondsToDateString8(secondsLeft));
    case Words: return date.secondsToDateString2(secondsLeft);
    case WordsLeft: return date.secondsToDateString2(secondsLeft) + texts("CountDownLabel.text1");
  }
  return {};
}

void CountDownLabel::showAndStart(int64_t seconds, std::function<void()> ended) {
  auto secondsLeft = static_cast<int>(std::clamp<int64_t>(seconds, 0, INT32_MAX));
  // Calls `ended` a second later if the server clock has not reached the end yet. This can happen after a long frame, because the countdown
  // runs before the clock is updated.
  start(secondsLeft, [=, this, due = serverTime() + secondsLeft] {
    // The extra second is granted only once; after it `ended` runs without another look at the
    // clock.
    if (serverTime() < due) count_.start(1, {}, ended);
    else if (ended) ended();
  });
  // Must follow start: if the label is already gone, show stops the countdown that has just begun.
  show(secondsLeft);
}
