// The daily wheel of fortune with its item exchange, and the gold wheel.
#pragma once
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/wheels.h"

struct ZhuanPanState {
  bool isShow = false;
  int count = 0;  // spins made today
  int score = 0;
  std::map<int, int> changeCountList;  // template id to number of exchanges made
  std::vector<ZhuanpanExchange::Offer> exchangeList;
  std::vector<GoodsCount> awardList;  // prizes that the player has claimed most recently

  bool isYuanbaoShow = false;
  int rechargeGold = 0, position = 0;
  int hasCount = 0;                              // chances used
  std::vector<YuanbaoWinners::Winner> infoList;  // newest first
};

class ZhuanPanInfo : public EventDispatcher, public ZhuanPanState {
 public:
  void infoUpdate(const WheelOffered& message);
  void pickReturn(const ZhuanpanPick& message);
  void exchangeUpdate(const ZhuanpanExchange& message);
  void awardListUpdate(const ZhuanpanAward& message);
  void isOpenUpdate(const WheelOffered& message);
  void pickAwardReturn(const YuanbaoPick& message);
  void getInfoReturnUpdate(const YuanbaoWinners& message);
  void clearInfo() { infoList.clear(); }
  void clearAllData() { static_cast<ZhuanPanState&>(*this) = {}; }

  int spinsLeft() const { return ZhuanpanPick::SPINS_PER_DAY - count; }
  int chancesLeft() const { return rechargeGold / YuanbaoPick::GOLD_PER_CHANCE - hasCount; }
};

namespace models {
extern Model<ZhuanPanInfo> zhuanPanInfo;
}
