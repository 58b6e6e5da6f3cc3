#include "ui/kit/text/day_count_down.h"

#include "core/texts.h"
#include "core/words.h"
#include "engine/scene/label.h"
#include "ui/kit/palette.h"

DayCountDown::DayCountDown(Label& label, const ServerTime* eventEnd, int redFrom, int64_t dailyEnd)
    : label_(&label), colour_(label.tint()), eventEnd_(eventEnd), dailyEnd_(dailyEnd), count_(label, CountDownLabel::Clock, redFrom) {
  start();
}

void DayCountDown::start() {
  constexpr int REPORT_SECONDS = 3;  // after midnight, within which the server reports how long the event lasts
  int64_t secondsLeft = dailyEnd_ - models::systemDateInfo->getZeroPassTime();
  if (secondsLeft <= 0) {
    end();
  } else if (label_) {
    label_->text(models::systemDateInfo->secondsToDateString8(secondsLeft));
    label_->tint(colour_);
    count_.start(static_cast<double>(secondsLeft), [this] {
      if (dailyEnd_ < MIDNIGHT) end();
    });
  }
  // Waits for REPORT_SECONDS separately, because the callback for midnight runs late if the device has slept.
  tomorrow_.start(static_cast<double>(secondsToMidnight()), {},
                  [this] { tomorrow_.start(REPORT_SECONDS, {}, [this] { *eventEnd_ > serverTime() ? start() : end(); }); });
}

void DayCountDown::end() {
  if (!label_) return;
  label_->text(texts(Word::eventOver));
  label_->tint(palette::vermilion);
}
