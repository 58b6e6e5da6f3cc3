#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "tour/kit/journal.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace tour {

void pass(double seconds) { stage().frames(static_cast<int>(seconds * Stage::RATE)); }

void jump(int64_t seconds) {
  journal::step(format("jump by %s s", seconds));
  stage().jump(seconds * 1000);
  // The contest of a new day would open by itself, in the place of the window that the leg is about.
  if (playing() && selfInfo().level >= NewModuleLevelConfig::openLevel) NoAlertUtils::setNotShow("isFristLoginFanli");
}

void jumpTo(int hour, int minute, int weekday) {
  constexpr int64_t A_MONDAY = 4 * DAYS;  // after the beginning of 1970
  int64_t now = stage().unixMs() / 1000 + models::systemDateInfo->timeZoneSecond - A_MONDAY;
  int64_t round = weekday ? 7 * DAYS : DAYS, wanted = (weekday ? weekday - 1 : 0) * DAYS + hour * HOURS + minute * MINUTES;
  jump((wanted - now % round + round) % round + 1);  // the client knows the time only to the second
}

void midnight() {
  jumpTo(0);
  pass(2);
}

}  // namespace tour
