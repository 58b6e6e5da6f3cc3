#pragma once
// The own player's bag and purse, changed as the server would.
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/items.h"
#include "protocol/player.h"

// The same `goodsId` at another position is the same item, moved.
inline Ref<GoodsInfo> putGoods(int position, int templateId, int count = 1, int64_t goodsId = 0) {
  GoodsRecord goods{.goodsId = goodsId ? goodsId : position, .templateId = templateId, .count = count, .position = position};
  models::goodsInfoList->updateGoods({{{position, true, 0, goods}}});
  return models::goodsInfoList->getGoodsByPlace(position);
}

inline void removeGoods(int position) { models::goodsInfoList->updateGoods({{{position, false}}}); }

inline void setMoney(const MoneyRecord& money) { selfInfo().moneyInfo.updateMoney(money); }

inline void beWarrior(int level, int bagSize = 60) {
  selfInfo().level = level;
  selfInfo().setCareer(1);
  selfInfo().baggageMaxCount = bagSize;
}
