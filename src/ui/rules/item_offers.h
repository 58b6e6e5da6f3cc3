#pragma once
// Small pop-ups that offer to wear an item, use an item or show a title.
#include "data/model/goods/goods_info.h"

class Game;

// Combat power of a piece of equipment without its gems, because these stay in the slot when the piece is replaced.
double fightOf(const GoodsInfo& equipment);
double wearingGain(const GoodsInfo& goods);  // gain in combat power for the hero or a companion; huge if the slot is empty
void decline(const GoodsInfo& goods);        // keeps the item from being offered again
void offerAgain(const GoodsInfo& goods);     // takes that back
// Offers an item, unless an offer of the same or a higher priority is open.
void showUseItemPanel(const Ref<GoodsInfo>& goods);
void installOffers(Game& game);  // from now on, gained items are offered
