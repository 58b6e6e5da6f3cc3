/*
 * Stores the time of the tick and the price accepted with it, under a name made of key, hero and
 * pay type, and compares both when the question comes up again.
 */
#include "ui/kit/windows/no_alert_utils.h"

#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "engine/base/text.h"
#include "engine/services/services.h"

static std::string storageKey(std::string_view key, PayType::Type payType) {
  return formatText("%s_%s_%s", key, selfInfo().userId, payType);
}

namespace NoAlertUtils {
bool getIsShow(std::string_view key, Price price) {
  std::string heroKey = storageKey(key, price.payType);
  ServerTime tickedAt{storage().number(heroKey)}, today = serverMidnight();
  // A tick from 23:59 yesterday lies before today's midnight, so it has lapsed at 00:00.
  bool wasTickedToday = tickedAt > ServerTime::never && tickedAt >= today && tickedAt < today + SECONDS_PER_DAY;
  // After a tick at a price of 50, 50 stays silent and 51 asks again.
  return !wasTickedToday || price.amount > storage().number(heroKey + "_price");
}

void setNotShow(std::string_view key, Price price) {
  std::string heroKey = storageKey(key, price.payType);
  storage().number(heroKey, secondsSince1970(serverTime()));
  storage().number(heroKey + "_price", price.amount);
  storage().saveSoon();
}
}  // namespace NoAlertUtils
