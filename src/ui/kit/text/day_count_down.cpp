#include "ui/kit/text/day_count_down.h"

#include "core/texts.h"
#include "engine/scene/label.h"
#include "ui/kit/palette.h"

DayCountDown::DayCountDown(Label& label, int redFrom, int64_t endsAt) : count_(label, CountDownLabel::Clock, redFrom) {
  auto over = [shown = WeakRef<Label>(&label)] {
    if (!shown) return;
    shown->text(texts("common.btnlabel77"));
    shown->tint(palette::vermilion);
  };
  int64_t left = endsAt - models::systemDateInfo->getZeroPassTime();
  if (left > 0) {
    label.text(models::systemDateInfo->secondsToDateString8(left));
    count_.start(static_cast<double>(left), over);
  } else {
    over();
  }
}
