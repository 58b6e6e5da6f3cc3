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
  journal::step(filled("jump by %s s", seconds));
  constexpr int64_t WALKED = 2;  // the end of the way passes frame by frame, so that the hour comes as it does to a player
  int64_t jumped = std::max<int64_t>(seconds - WALKED, 0);
  stage().jump(jumped * 1000);
  pass(static_cast<double>(seconds - jumped));
  // The contest of a new day would open by itself, in the place of the window that the leg is about.
  if (playing() && selfInfo().level >= NewModuleLevelConfig::openLevel) NoAlertUtils::setNotShow("isFristLoginFanli");
}

void jumpTo(int hour, int minute, int weekday) {
  auto now = models::systemDateInfo->getDate(stage().unixMs() / 1000);
  int64_t days = weekday ? (weekday - now.weekday + 7) % 7 : 0;
  int64_t seconds = days * DAYS + (hour - now.hour) * HOURS + (minute - now.minute) * MINUTES - now.second;
  if (seconds < 0) seconds += weekday ? 7 * DAYS : DAYS;
  jump(seconds + 1);  // the client knows the time only to the second
}

void midnight() {
  jumpTo(0);
  pass(2);
}

}  // namespace tour
