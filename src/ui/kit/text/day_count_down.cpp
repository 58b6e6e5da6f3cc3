#include "ui/kit/text/day_count_down.h"

#include "core/texts.h"
#include "core/words.h"
#include "engine/scene/label.h"
#include "ui/kit/palette.h"

DayCountDown::DayCountDown(Label& label, const int& eventEnds, int redFrom, int64_t endsAt)
    : label_(&label), colour_(label.tint()), eventEnds_(eventEnds), endsAt_(endsAt), count_(label, CountDownLabel::Clock, redFrom) {
  start();
}

void DayCountDown::start() {
  constexpr int REPORT_SECONDS = 3;  // after midnight, within which the server reports how long the event lasts
  int64_t secondsLeft = endsAt_ - models::systemDateInfo->getZeroPassTime();
  if (secondsLeft <= 0) {
    end();
  } else if (label_) {
    label_->text(models::systemDateInfo->secondsToDateString8(secondsLeft));
    label_->tint(colour_);
    count_.start(static_cast<double>(secondsLeft), [this] {
      if (endsAt_ < MIDNIGHT) end();
    });
  }
  // Waits for REPORT_SECONDS separately, because the callback for midnight runs late if the device has slept.
  tomorrow_.start(static_cast<double>(secondsToMidnight()), {},
                  [this] { tomorrow_.start(REPORT_SECONDS, {}, [this] { eventEnds_ > serverSeconds() ? start() : end(); }); });
}

void DayCountDown::end() {
  if (!label_) return;
  label_->text(texts(Word::eventOver));
  label_->tint(palette::vermilion);
}
