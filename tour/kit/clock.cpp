#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "tour/kit/journal.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace tour {

void waitSeconds(double seconds) { stage().runFrames(static_cast<int>(seconds * Stage::FRAMES_PER_SECOND)); }

void advanceClock(int64_t seconds) {
  journal::logStep(formatText("jump by %s s", seconds));
  // The last seconds pass frame by frame, so that the client reaches the full hour as it does for a player.
  constexpr int64_t PLAYED_SECONDS = 2;
  int64_t skippedSeconds = std::max<int64_t>(seconds - PLAYED_SECONDS, 0);
  stage().advanceClocks(skippedSeconds * 1000);
  waitSeconds(static_cast<double>(seconds - skippedSeconds));
  // Otherwise the daily activities would open by themselves on a new day and replace the scenario's window.
  if (isOnMap() && selfInfo().level >= NewModuleLevelConfig::openLevel) NoAlertUtils::setNotShow("isFristLoginFanli");
}

void advanceClockTo(int hour, int minute, int weekday) {
  auto now = models::systemDateInfo->getDate(ServerTime{stage().unixMs() / 1000});
  int64_t days = weekday ? (weekday - now.weekday + 7) % 7 : 0;
  int64_t seconds = days * DAYS + (hour - now.hour) * HOURS + (minute - now.minute) * MINUTES - now.second;
  if (seconds < 0) seconds += weekday ? 7 * DAYS : DAYS;
  advanceClock(seconds + 1);  // one second more, because the client knows the time only in whole seconds
}

void advanceToMidnight() {
  advanceClockTo(0);
  waitSeconds(2);
}

}  // namespace tour
