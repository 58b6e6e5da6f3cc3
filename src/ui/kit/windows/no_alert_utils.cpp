#include "ui/kit/windows/no_alert_utils.h"

#include "data/model/server_clock.h"
#include "engine/services/services.h"

namespace NoAlertUtils {
bool getIsShow(std::string_view key) {
  int64_t silenced = storage().number(key) * 1000;
  return silenced == 0 || models::systemDateInfo->getBetweenTimeDay(silenced, models::systemDateInfo->getSystemTime()) > 0;
}

void setNotShow(std::string_view key) {
  storage().number(key, serverSeconds());
  storage().flush();
}
}  // namespace NoAlertUtils
