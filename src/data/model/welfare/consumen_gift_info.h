// Which timed events are active, and the player's progress in the gifts for spending and buying gold.
#pragma once
#include <set>

#include "core/event.h"
#include "core/server_time.h"
#include "data/model/model.h"
#include "protocol/welfare.h"

struct ConsumenGiftState {
  static constexpr int NOT_BEGUN = 99999999;

  // Whether each event is active, and when it ends.
  bool isShow = false, chargeIsShow = false, crossRechargeIsShow = false, flowerIsShow = false, washGold = false, integralMall = false,
       backGold = false, doubleEleven = false, consumRank = false, yanhuaIsShow = false, marryFree = false, redBagIsShow = false,
       childFree = false;
  ServerTime endTime{}, chargeEndTime{}, crossRechargeEndTime{}, flowerEndTime{}, washGoldEndTime{}, integralMallEndTime{},
      backGoldEndTime{}, doubleElevenEndTime{}, consumRankEndTime{}, yanhuaRankEndTime{}, marryFreeEndTime{}, redBagEndTime{},
      childFreeEndTime{};

  int currentConsumen = NOT_BEGUN;  // gold that the player had spent when the spending gift began
  std::set<int> hasIdList;          // ids of the tiers whose gift was taken
  int chargeBase = NOT_BEGUN;       // gold that the player had bought when the gift for buying gold began
  bool chargeTaken = false;

  bool newServerGift = false;
  int chargeNum = 0;
  std::set<int> hasGotList;  // positions, counted from 1, of the new server gifts that were taken
};

class ConsumenGiftInfo : public EventDispatcher, public ConsumenGiftState {
 public:
  void updateShow(const ConsumenGiftShow& message);
  void updateInfo(const ConsumenGiftRecord& message);
  void newServerGiftUpdate(const NewServerGiftRecord& message);
  void checkNewServerGift();  // hides the gift after the server's first week
  void clearAllData() { static_cast<ConsumenGiftState&>(*this) = {}; }

  int64_t spent() const;      // gold spent since the spending gift began
  bool hasRecharged() const;  // whether the player has bought gold since the gift for buying gold began
  bool newServerIsCanget() const;
};

namespace models {
extern Model<ConsumenGiftInfo> consumenGiftInfo;
}
