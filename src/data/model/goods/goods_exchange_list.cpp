#include "data/model/goods/goods_exchange_list.h"

#include <utility>

#include "core/events/global.h"
#include "core/events/goods.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/items.h"

Model<GoodsExchangeList> models::goodsExchangeList;

GoodsExchangeList::GoodsExchangeList() { bus().addEventListener(GlobalEventType::global_systemHour, &GoodsExchangeList::refresh, this); }

void GoodsExchangeList::refresh() {
  if (selfInfo().userId == 0) return;
  asked_ = true;
  CommonMessageAdder::sendGetExchangeList();
}

void GoodsExchangeList::apply(const GoodsExchangeListRecord& record) {
  if (std::exchange(asked_, false)) list_.clear();
  for (auto& exchange : record.exchanges) list_[exchange.id] = exchange.count;
  dispatch(GlobalEventType::playerInfo_goodsExchange);
}
