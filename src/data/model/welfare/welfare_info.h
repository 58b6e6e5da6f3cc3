// The offers of the welfare centre, and what the player has claimed there.
#pragma once
#include <set>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/welfare.h"

class WelfareInfo : public EventDispatcher {
 public:
  static constexpr int LOGIN_DAYS = 7;

  int loginDays = 0;
  std::set<int> loginAwardDays;  // login days, from 1 to 7, whose gift was taken
  std::set<int> signDays;        // days of this month on which the player has checked in
  std::set<int> signAwardDays;   // check-in rewards that were taken, numbered from 1
  std::set<int> hasGetLevel;     // levels whose gift the player has claimed
  int lossExp = 0;
  MonthCard monthCard;  // the first card in the server's list
  WelfareExpInfo expOffer;

  WelfareInfo();
  void loginUpdate(const DayAwardInfo& message);
  void signUpdate(const MonthAwardInfo& message);
  void levelAwarderUpdate(const LevelAwardInfo& message);
  void monthCardInfoUpdate(const MonthCardInfo& message);
  void expInfoUpdate(const WelfareExpInfo& message);
  void updateLossExp(int exp);
  void clearAllData();

  bool isSevenDayShowPop() const;  // whether a login gift can still be taken
  bool signedToday() const;
  int nextSignAward() const { return static_cast<int>(signAwardDays.size()) + 1; }
  // For example because the server refused the claim.
  bool hasUnclaimedSignAward() const { return signAwardDays.size() < signDays.size(); }

 private:
  void onHour();
};

namespace models {
extern Model<WelfareInfo> welfareInfo;
}
