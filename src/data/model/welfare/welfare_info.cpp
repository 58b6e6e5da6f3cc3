/*
 * Keeps the player's welfare state as the server last reported it and tells listeners about
 * changes. The update methods store the new values first and dispatch their event last, so a
 * listener that reads the model in its handler already sees them. Sets are replaced, not merged: a
 * day or level missing from a message is forgotten. Clearing sends no event, so views keep their
 * old content until the next update.
 */
#include "data/model/welfare/welfare_info.h"

#include "core/events/global.h"
#include "core/events/recharge.h"
#include "core/events/welfare.h"
#include "data/model/server_clock.h"

Model<WelfareInfo> models::welfareInfo;

WelfareInfo::WelfareInfo() { bus().addEventListener(GlobalEventType::global_systemHour, &WelfareInfo::onHour, this); }

// Repeats the event every hour, because a new day's check-ins may arrive while the client's clock still shows the old day.
void WelfareInfo::onHour() { dispatch(GlobalEventType::playerInfo_signUpdate); }

void WelfareInfo::loginUpdate(const DayAwardInfo& message) {
  loginDays = message.loginDays;
  loginAwardDays = {message.claimedDays.begin(), message.claimedDays.end()};
  dispatch(GlobalEventType::playerInfo_loginUpdate);
}

void WelfareInfo::signUpdate(const MonthAwardInfo& message) {
  signDays = {message.signedDays.begin(), message.signedDays.end()};
  signAwardDays = {message.claimedNumbers.begin(), message.claimedNumbers.end()};
  dispatch(GlobalEventType::playerInfo_signUpdate);
}

void WelfareInfo::levelAwarderUpdate(const LevelAwardInfo& message) {
  hasGetLevel = {message.claimedLevels.begin(), message.claimedLevels.end()};
  dispatch(GlobalEventType::playerInfo_levelAward);
}

void WelfareInfo::monthCardInfoUpdate(const MonthCardInfo& message) {
  // Without the test, front() on an empty list would be undefined; the default card also replaces
  // one held earlier.
  monthCard = message.cards.empty() ? MonthCard{} : message.cards.front();
  dispatch(GlobalEventType::playerInfo_monthInfo);
}

void WelfareInfo::expInfoUpdate(const WelfareExpInfo& message) {
  expOffer = message;
  dispatch(GlobalEventType::playerInfo_expBuyUpdate);
}

void WelfareInfo::updateLossExp(int exp) {
  lossExp = exp;
  dispatch(GlobalEventType::playerInfo_lossExp);
}

void WelfareInfo::clearAllData() {
  loginDays = lossExp = 0;
  // The braces list addresses, because a list of the sets themselves would hold copies and leave
  // the members full.
  for (auto* numbers : {&loginAwardDays, &signDays, &signAwardDays, &hasGetLevel}) numbers->clear();
  monthCard = {};
  expOffer = {};
}

bool WelfareInfo::isSevenDayShowPop() const {
  // With loginDays 3 and gifts 1 and 2 taken, day 3 is missing and the result is true. With
  // loginDays 0 the loop does not run.
  for (int day = 1; day <= loginDays; ++day)
    if (!loginAwardDays.contains(day)) return true;
  return false;
}

// Uses the server's date, not the device's. Just the day number is compared, so signDays must
// belong to the current month.
bool WelfareInfo::signedToday() const { return signDays.contains(models::systemDateInfo->getDate(serverTime()).day); }
