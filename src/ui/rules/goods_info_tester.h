#pragma once
// What the player does with items: asks the rules first, says why not, and sends the request. The server decides.
#include "data/model/goods/goods_info.h"

namespace GoodsInfoTester {
void useGoods(const Ref<GoodsInfo>& goods, bool showTip = false);  // showTip: also says what the player can see by himself
void batchUseGoods(const Ref<GoodsInfo>& goods);                   // asks how many
void goodsEquip(const Ref<GoodsInfo>& goods);
void goodsDisboard(const Ref<GoodsInfo>& goods);
void sellGoods(int position, int count);
}  // namespace GoodsInfoTester
