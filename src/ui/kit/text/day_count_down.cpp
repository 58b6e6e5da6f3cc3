#include "ui/kit/text/day_count_down.h"

#include "core/texts.h"
#include "data/model/system_date_info.h"
#include "engine/scene/label.h"
#include "ui/kit/palette.h"

DayCountDown::DayCountDown(Label& label, int redFrom) : count_(label, CountDownLabel::Clock, redFrom) {
  int64_t left = 86400 - models::systemDateInfo->getZeroPassTime();
  label.text(models::systemDateInfo->secondsToDateString8(left, false));
  count_.start(static_cast<double>(left), [shown = WeakRef<Label>(&label)] {
    if (!shown) return;
    shown->text(texts("common.btnlabel77"));
    shown->tint(palette::vermilion);
  });
}
