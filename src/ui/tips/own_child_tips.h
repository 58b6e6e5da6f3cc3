#pragma once
// Tooltips for the equipment and skills of the local player's child.
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/view.h"

// The child has eight pieces of equipment.
Ref<GoodsInfo> childPieceGoods(int pieceNumber);
// Shows the piece and its name; grey until it is unlocked.
GoodsInfoGrid& showChildPiece(View& view, std::string_view widgetName, int pieceNumber);
bool checkChildPieceOpen(int pieceNumber);  // if the child is too young for the piece, tells the player so and returns false
void showChildEquipTip(int pieceNumber);
void showChildSkillTip(int bagPosition);  // in the bag of skills, counted from 1
