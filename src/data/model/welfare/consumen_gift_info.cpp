/*
 * Holds the state of the timed events and of the spending, recharge and new server gifts, as the
 * server reports it. updateShow() finds the fields and the event for each kind in one table, while
 * updateInfo() and newServerGiftUpdate() store the player's progress. The queries compare that
 * progress with the current totals in selfInfo() or with the gift table.
 */
#include "data/model/welfare/consumen_gift_info.h"

#include <algorithm>
#include <utility>

#include "core/events/festival.h"
#include "core/events/gifts.h"
#include "core/events/leaderboards.h"
#include "core/events/wheels.h"
#include "core/global_data.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/welfare/consumen_gift_template.h"
#include "data/static/welfare/welfare_template.h"
#include "data/static/welfare/wheel_template.h"

Model<ConsumenGiftInfo> models::consumenGiftInfo;

namespace {

// Ties a kind to its two fields in ConsumenGiftState through member pointers. A changed number of
// 0 means that the kind has no event of its own.
struct TimedEvent {
  int kind;
  bool ConsumenGiftState::* isShown;
  ServerTime ConsumenGiftState::* endTime;
  EventType<> changed{0};
};

const TimedEvent* findTimedEvent(int kind) {
  using namespace GlobalEventType;
  using Show = ConsumenGiftShow;
  using State = ConsumenGiftState;
  // Static, so that the returned pointer stays valid after the call. A new timed event needs a row
  // here, or updateShow() ignores it.
  static constexpr TimedEvent EVENTS[] = {
      {Show::spendingGift, &State::isShow, &State::endTime, consumen_showUpdate},
      {Show::rechargeGift, &State::chargeIsShow, &State::chargeEndTime, charge_showUpdate},
      {Show::crossRecharge, &State::crossRechargeIsShow, &State::crossRechargeEndTime, crossRecharge_showUpdate},
      {Show::flowerRank, &State::flowerIsShow, &State::flowerEndTime, flowerRank_showUpdate},
      {Show::washGold, &State::washGold, &State::washGoldEndTime, scene_showWashGold},
      {Show::pointsMall, &State::integralMall, &State::integralMallEndTime, scene_show_integralMall},
      {Show::backGold, &State::backGold, &State::backGoldEndTime},
      {Show::doubleEleven, &State::doubleEleven, &State::doubleElevenEndTime, scene_show_doubleElevenIcon},
      {Show::spendingRank, &State::consumRank, &State::consumRankEndTime, scene_show_doubleElevenIcon},
      {Show::fireworkRank, &State::yanhuaIsShow, &State::yanhuaRankEndTime, yanhuaRank_showUpdate},
      {Show::freeMarriage, &State::marryFree, &State::marryFreeEndTime},
      {Show::redBag, &State::redBagIsShow, &State::redBagEndTime},
      {Show::childDiscount, &State::childFree, &State::childFreeEndTime},
  };
  return findBy(EVENTS, kind, &TimedEvent::kind);
}

}  // namespace

void ConsumenGiftInfo::updateShow(const ConsumenGiftShow& message) {
  bool isAnyChanged = false;
  for (auto& entry : message.events) {
    auto* event = findTimedEvent(entry.kind);
    if (!event) continue;
    // Compared before the flag is overwritten. A new end time alone does not count as a change,
    // but the kind's own event below is sent in either case.
    if (this->*event->isShown != entry.shown) isAnyChanged = true;
    this->*event->isShown = entry.shown;
    this->*event->endTime = entry.endTime;
    if (event->changed.number) dispatch(event->changed);
  }
  if (isAnyChanged) dispatch(GlobalEventType::consumen_eventsUpdate);
}

void ConsumenGiftInfo::updateInfo(const ConsumenGiftRecord& message) {
  for (auto& gift : message.gifts) {
    if (gift.type == ConsumenGiftTemplateInfo::spending) {
      currentConsumen = gift.base;
      // Replaces the earlier ids, unlike hasGotList, which only grows until clearAllData().
      hasIdList = {gift.claimedIds.begin(), gift.claimedIds.end()};
      dispatch(GlobalEventType::consumen_infoUpdate);
    } else if (gift.type == ConsumenGiftTemplateInfo::charge) {
      chargeBase = gift.base;
      chargeTaken = !gift.claimedIds.empty();
      dispatch(GlobalEventType::charge_infoUpdate);
    }
  }
}

void ConsumenGiftInfo::newServerGiftUpdate(const NewServerGiftRecord& message) {
  newServerGift = message.offered;
  chargeNum = message.chargeNum;
  hasGotList.insert(message.claimedPacks.begin(), message.claimedPacks.end());
  checkNewServerGift();
}

// Can only withdraw the gift; a new message has to offer it again. The moment of expiry itself,
// with 0 seconds left, already counts as over. The event is sent even if nothing changed.
void ConsumenGiftInfo::checkNewServerGift() {
  if (secondsUntil(globalData.openTime + NewServerGiftTemplateList::DAYS * SECONDS_PER_DAY) <= 0) newServerGift = false;
  dispatch(GlobalEventType::scene_show_newServerGiftIcon);
}

// With payValue 1200 and a base of 1000 this gives 200. While the base is still NOT_BEGUN the
// difference is negative and becomes 0.
int64_t ConsumenGiftInfo::spent() const { return std::max<int64_t>(0, int64_t{selfInfo().moneyInfo.payValue} - currentConsumen); }

// A total equal to the base is not enough, and NOT_BEGUN keeps this false until the server has
// sent the real base.
bool ConsumenGiftInfo::hasRecharged() const { return selfInfo().moneyInfo.chargeValue > chargeBase; }

// True as soon as one untaken gift is affordable: with chargeNum 100, an untaken gift with yuanbao
// 60 is enough. It does not look at newServerGift.
bool ConsumenGiftInfo::newServerIsCanget() const {
  auto gifts = allTemplates::newServerGiftTemplateList->getTemplateList();
  for (auto [number, gift] : numbered(gifts))
    if (!hasGotList.contains(number) && gift->yuanbao <= chargeNum) return true;
  return false;
}
