#include "net/goods_messages.h"

#include "core/global_data.h"
#include "data/model/baoshi_info.h"
#include "data/model/goods_exchange_list.h"
#include "data/model/goods_info_list.h"
#include "data/model/self_player_info.h"
#include "protocol/gems.h"
#include "protocol/items.h"

void hearGoodsMessages() {
  auto& server = serverSocket();
  server.on<ItemPlaceUpdate>(MessageType::ITEM_PLACE_UPDATE, [](auto& update) { globalData.goodsInfoList->updateGoods(update); });
  server.on<MoneyRecord>(MessageType::UPDATE_SELF_MONEY, [](auto& money) { globalData.selfPlayerInfo->moneyInfo.updateMoney(money); });
  server.on<GoodsExchangeListRecord>(MessageType::GOODS_EXCHANGE_LIST, [](auto& list) { globalData.goodsExchangeList->apply(list); });
  server.on<GemPlaceRecord>(MessageType::BAOSHI_UPGRADE, [](auto& place) { globalData.baoshiInfo->upgrade(place); });
  server.on<BaoshiList>(MessageType::BAOSHI_LIST, [](auto& list) { globalData.baoshiInfo->updateAll(list); });
}
