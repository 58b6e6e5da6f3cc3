#include "ui/kit/windows/no_alert_utils.h"

#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "engine/base/text.h"
#include "engine/services/services.h"

static std::string keyOfHero(std::string_view key, int payType) { return filled("%s_%s_%s", key, selfInfo().userId, payType); }

namespace NoAlertUtils {
bool getIsShow(std::string_view key, Price price) {
  std::string ticked = keyOfHero(key, price.payType);
  int64_t silencedAt = storage().number(ticked), today = serverMidnight();
  return silencedAt <= 0 || silencedAt < today || silencedAt >= today + SECONDS_A_DAY || price.amount > storage().number(ticked + "_price");
}

void setNotShow(std::string_view key, Price price) {
  std::string ticked = keyOfHero(key, price.payType);
  storage().number(ticked, serverSeconds());
  storage().number(ticked + "_price", price.amount);
  storage().flush();
}
}  // namespace NoAlertUtils
