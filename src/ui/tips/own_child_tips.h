#pragma once
// The tips of what the own child has.
#include "data/model/goods/goods_info.h"

Ref<GoodsInfo> childPieceGoods(int position);  // 1 to 8
bool checkChildPieceOpen(int position);        // tells the player if the child is too young for it
void showChildEquipTip(int position);
void showChildSkillTip(int bagPosition);
