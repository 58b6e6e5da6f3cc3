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
  constexpr int64_t WALKED = 2;  // the last seconds pass frame by frame, so that the client reaches the full hour as it does for a player
  int64_t jumped = std::max<int64_t>(seconds - WALKED, 0);
  stage().jump(jumped * 1000);
  pass(static_cast<double>(seconds - jumped));
  // Otherwise the daily activities would open by themselves on a new day and replace the scenario's window.
  if (playing() && selfInfo().level >= NewModuleLevelConfig::openLevel) NoAlertUtils::setNotShow("isFristLoginFanli");
}

void jumpTo(int hour, int minute, int weekday) {
  auto now = models::systemDateInfo->getDate(stage().unixMs() / 1000);
  int64_t days = weekday ? (weekday - now.weekday + 7) % 7 : 0;
  int64_t seconds = days * DAYS + (hour - now.hour) * HOURS + (minute - now.minute) * MINUTES - now.second;
  if (seconds < 0) seconds += weekday ? 7 * DAYS : DAYS;
  jump(seconds + 1);  // one second more, because the client knows the time only in whole seconds
}

void midnight() {
  jumpTo(0);
  pass(2);
}

}  // namespace tour
