#pragma once
// Tooltips for the equipment and skills of the local player's child.
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/view.h"

Ref<GoodsInfo> childPieceGoods(int position);                                          // position 1 to 8
GoodsInfoGrid& showChildPiece(View& view, std::string_view widgetName, int position);  // shows the piece and its name; grey until unlocked
bool checkChildPieceOpen(int position);  // if the child is too young for the piece, tells the player so and returns false
void showChildEquipTip(int position);
void showChildSkillTip(int bagPosition);
