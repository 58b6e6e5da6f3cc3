#include "data/model/goods/goods_exchange_list.h"

#include "core/events/global.h"
#include "core/events/goods.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "protocol/items.h"

Model<GoodsExchangeList> models::goodsExchangeList;

constexpr int64_t TODAY = -1;  // what a server tells before the date is for the day of the login

GoodsExchangeList::GoodsExchangeList() { bus().addEventListener(GlobalEventType::global_systemHour, &GoodsExchangeList::refresh, this); }

void GoodsExchangeList::refresh() {
  if (selfInfo().userId == 0) return;
  if (models::systemDateInfo->getZeroPassTime() < 3600) list_.clear();  // a clock that runs ahead has asked too early
  CommonMessageAdder::sendGetExchangeList();
}

void GoodsExchangeList::apply(const GoodsExchangeListRecord& record) {
  auto& clock = *models::systemDateInfo;
  for (auto& exchange : record.exchanges) list_[exchange.id] = clock.isSet() ? clock.getZeroHourTime() : TODAY;
  dispatch(GlobalEventType::playerInfo_goodsExchange);
}

bool GoodsExchangeList::hasItemData(int id) const {
  auto at = list_.find(id);
  if (at == list_.end()) return false;
  return at->second == TODAY || at->second == models::systemDateInfo->getZeroHourTime();  // his machine may have slept over midnight
}
