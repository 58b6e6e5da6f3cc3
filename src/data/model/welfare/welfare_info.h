// What the player has claimed in the welfare centre, and what it offers him.
#pragma once
#include <set>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/welfare.h"

class WelfareInfo : public EventDispatcher {
 public:
  static constexpr int LOGIN_DAYS = 7;

  int loginDays = 0;
  std::set<int> loginAwardDays;  // whose gift was taken
  std::set<int> signDays;        // of this month
  std::set<int> signAwardDays;   // rewards taken, from 1
  std::set<int> hasGetLevel;
  int lossExp = 0;
  MonthCard monthCard;  // the first of those that the server lists
  WelfareExpInfo expOffer;

  WelfareInfo();
  void loginUpdate(const DayAwardInfo& message);
  void signUpdate(const MonthAwardInfo& message);
  void levelAwarderUpdate(const LevelAwardInfo& message);
  void monthCardInfoUpdate(const MonthCardInfo& message);
  void expInfoUpdate(const WelfareExpInfo& message);
  void updateLossExp(int exp);
  void clearAllData();

  bool isSevenDayShowPop() const;  // the gift of a day that was reached still waits
  bool signedToday() const;
  int nextSignAward() const { return static_cast<int>(signAwardDays.size()) + 1; }
  bool signAwardOwed() const { return signAwardDays.size() < signDays.size(); }  // a day was signed, its reward refused

 private:
  void hourPassed();
};

namespace models {
extern Model<WelfareInfo> welfareInfo;
}
