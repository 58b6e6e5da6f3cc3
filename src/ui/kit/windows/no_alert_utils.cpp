#include "ui/kit/windows/no_alert_utils.h"

#include <algorithm>

#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "engine/base/text.h"
#include "engine/services/services.h"

static std::string keyOfHero(std::string_view key, int payType) { return filled("%s_%s_%s", key, selfInfo().userId, payType); }

namespace NoAlertUtils {
bool getIsShow(std::string_view key, Price price) {
  std::string ticked = keyOfHero(key, price.payType);
  int64_t silenced = std::clamp<int64_t>(storage().number(ticked), 0, serverSeconds()) * 1000;
  return silenced == 0 || price.amount > storage().number(ticked + "_price") ||
         models::systemDateInfo->getBetweenTimeDay(silenced, models::systemDateInfo->getSystemTime()) > 0;
}

void setNotShow(std::string_view key, Price price) {
  std::string ticked = keyOfHero(key, price.payType);
  storage().number(ticked, serverSeconds());
  storage().number(ticked + "_price", price.amount);
  storage().flush();
}
}  // namespace NoAlertUtils
