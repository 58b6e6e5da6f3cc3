#pragma once
#include <cstdint>

#include "core/event.h"

class SelfPlayerInfo;
struct MoneyRecord;

// The own player's purse. It belongs to the player, whose honour, prestige and VIP level come in the same message.
class MoneyInfo : public EventDispatcher {
 public:
  int gold = -1, bindGold = -1, copper = -1;  // -1 until the server tells
  int chargeValue = 0;                        // all that was ever paid in; decides the VIP level
  int payValue = 0;                           // all that was ever spent

  explicit MoneyInfo(SelfPlayerInfo& player) : player_(player) {}
  void updateMoney(const MoneyRecord& money);  // gains are announced, and raised before they are stored
  void updateCharge(int value);
  int64_t getAllGold() const { return int64_t{gold} + bindGold; }
  void clearAllData();

 private:
  SelfPlayerInfo& player_;
};
