#pragma once
#include <cstdint>

#include "core/event.h"

class SelfPlayerInfo;
struct MoneyRecord;

// The local player's money. The class also updates the player, because the server sends honour and prestige together with the money, and
// because the VIP level depends on the gold bought.
class MoneyInfo : public EventDispatcher {
 public:
  int gold = -1, bindGold = -1, copper = -1;  // -1 until the server has sent the values
  int chargeValue = 0;                        // for real money; determines the VIP level
  int payValue = 0;                           // all gold ever spent

  explicit MoneyInfo(SelfPlayerInfo& player) : player_(player) {}
  void updateMoney(const MoneyRecord& money);  // announces gains in the chat, and dispatches their events before it stores the new values
  void updateCharge(int value);
  int64_t getAllGold() const { return int64_t{gold} + bindGold; }  // unused
  void clearAllData();

 private:
  SelfPlayerInfo& player_;
};
