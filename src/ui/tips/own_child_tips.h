#pragma once
// The tips of what the own child has.
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/view.h"

Ref<GoodsInfo> childPieceGoods(int position);                                     // 1 to 8
GoodsInfoGrid& showChildPiece(View& view, std::string_view place, int position);  // with its name; grey until it opens
bool checkChildPieceOpen(int position);                                           // tells the player if the child is too young for it
void showChildEquipTip(int position);
void showChildSkillTip(int bagPosition);
