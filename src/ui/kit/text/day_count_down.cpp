#include "ui/kit/text/day_count_down.h"

#include "core/texts.h"
#include "engine/scene/label.h"
#include "ui/kit/palette.h"

DayCountDown::DayCountDown(Label& label, const int& eventEnds, int redFrom, int64_t endsAt)
    : label_(&label), colour_(label.tint()), eventEnds_(eventEnds), endsAt_(endsAt), count_(label, CountDownLabel::Clock, redFrom) {
  start();
}

void DayCountDown::start() {
  constexpr int UNTIL_TOLD = 3;  // seconds after midnight within which the server reports how long the event lasts
  int64_t left = endsAt_ - models::systemDateInfo->getZeroPassTime();
  if (left <= 0) {
    end();
  } else if (label_) {
    label_->text(models::systemDateInfo->secondsToDateString8(left));
    label_->tint(colour_);
    count_.start(static_cast<double>(left), [this] {
      if (endsAt_ < MIDNIGHT) end();
    });
  }
  // Waits for UNTIL_TOLD separately, because the callback for midnight runs late if the device has slept.
  tomorrow_.start(static_cast<double>(secondsToMidnight()), {},
                  [this] { tomorrow_.start(UNTIL_TOLD, {}, [this] { eventEnds_ > serverSeconds() ? start() : end(); }); });
}

void DayCountDown::end() {
  if (!label_) return;
  label_->text(texts("common.btnlabel77"));
  label_->tint(palette::vermilion);
}
