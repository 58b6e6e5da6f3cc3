#include "features/promotions/goods_exchange_list.h"

#include "core/events/global.h"
#include "core/events/goods.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "engine/base/find.h"
#include "protocol/items.h"

Model<GoodsExchangeList> models::goodsExchangeList;

constexpr ServerTime TODAY{-1};  // stands for the day of the login, if the list arrives before the server has sent the date

GoodsExchangeList::GoodsExchangeList() { bus().addEventListener(GlobalEventType::global_systemHour, &GoodsExchangeList::refresh, this); }

void GoodsExchangeList::refresh() {
  if (selfInfo().userId == 0) return;
  // After midnight, entries marked TODAY are outdated. So are yesterday's exchanges that were stored under today's date because the
  // client's clock was ahead.
  if (models::systemDateInfo->getZeroPassTime() < 3600) list_.clear();
  CommonMessageAdder::sendGetExchangeList();
}

void GoodsExchangeList::apply(const GoodsExchangeListRecord& record) {
  for (auto& exchange : record.exchanges) list_[exchange.id] = models::systemDateInfo->isSet() ? serverMidnight() : TODAY;
  dispatch(GlobalEventType::playerInfo_goodsExchange);
}

bool GoodsExchangeList::hasItemData(int id) const {
  auto* usedUpOn = findIn(list_, id);
  if (!usedUpOn) return false;
  // The stored day is compared too, because the device may have been asleep at midnight.
  return *usedUpOn == TODAY || *usedUpOn == serverMidnight();
}
