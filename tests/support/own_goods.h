#pragma once
// Changes the player's bag and money as messages of the server do.
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/items.h"
#include "protocol/player.h"

// An item without a goodsId gets one from its position. To move an item, put the same `goodsId` at another position.
inline Ref<GoodsInfo> putGoods(GoodsRecord goods) {
  if (goods.goodsId == 0) goods.goodsId = 1000 + goods.position;
  models::goodsInfoList->updateGoods({{{goods.position, true, 0, goods}}});
  return models::goodsInfoList->getGoodsByPlace(goods.position);
}
inline Ref<GoodsInfo> putGoods(int position, int templateId, int count = 1, int64_t goodsId = 0) {
  return putGoods({.goodsId = goodsId ? goodsId : position, .templateId = templateId, .count = count, .position = position});
}

inline void removeGoods(int position) { models::goodsInfoList->updateGoods({{{position, false}}}); }

inline void setMoney(const MoneyRecord& money) { selfInfo().moneyInfo.updateMoney(money); }

inline void beWarrior(int level, int bagSize = 60) {
  selfInfo().level = level;
  selfInfo().setCareer(Career{1});
  selfInfo().baggageMaxCount = bagSize;
}
