#include "data/model/goods/goods_exchange_list.h"

#include "core/events/global.h"
#include "core/events/goods.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "protocol/items.h"

Model<GoodsExchangeList> models::goodsExchangeList;

GoodsExchangeList::GoodsExchangeList() { bus().addEventListener(GlobalEventType::global_systemHour, &GoodsExchangeList::refresh, this); }

void GoodsExchangeList::refresh() {
  if (selfInfo().userId == 0) return;
  if (models::systemDateInfo->getZeroPassTime() < 3600) list_.clear();  // a clock that runs ahead has asked too early
  CommonMessageAdder::sendGetExchangeList();
}

void GoodsExchangeList::apply(const GoodsExchangeListRecord& record) {
  for (auto& exchange : record.exchanges) list_[exchange.id] = models::systemDateInfo->getZeroHourTime();
  dispatch(GlobalEventType::playerInfo_goodsExchange);
}

bool GoodsExchangeList::hasItemData(int id) const {
  auto at = list_.find(id);
  return at != list_.end() && at->second == models::systemDateInfo->getZeroHourTime();  // his machine may have slept over midnight
}
