#pragma once
// Small pop-ups that offer to wear an item, use an item or show a title.
#include "data/model/goods/goods_info.h"

class Game;

// Combat power of a piece of equipment without its gems, because these stay in the slot when the piece is replaced.
double fightOf(const GoodsInfo& equipment);
double gainOfWearing(const GoodsInfo& goods);  // gain in combat power for the hero or a companion; infinite if the slot is empty
void decline(const GoodsInfo& goods);          // keeps the item from being offered again, because the player has declined it
void passOver(const GoodsInfo& goods);         // offers other items first, because the player has not reacted to this one
// Offers an item, unless another offer is open. But an offer to wear something replaces an offer to use something.
void showUseItemPanel(const Ref<GoodsInfo>& goods);
void installOffers(Game& game);  // from now on, gained items are offered
