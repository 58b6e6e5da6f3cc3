#pragma once
// Small pop-ups that offer to wear an item, use an item or show a title.
#include "data/model/goods/goods_info.h"

class Game;

double fightOf(const GoodsInfo& equipment);    // combat power of the piece without gems, because they belong to its place
double gainOfWearing(const GoodsInfo& goods);  // gain in combat power for the hero or a companion; infinite for an empty place
// Whether the offer puts the piece on by itself after five seconds. If the worn piece has been forged further, the player decides, because
// on some servers its forging would be lost.
bool isWornAutomatically(const GoodsInfo& goods);
void decline(const GoodsInfo& goods);  // keeps the item from being offered again, until the player gains it once more
// Offers an item. While another offer is open, the new one is ignored, but equipment that is worn automatically replaces all others.
void showUseItemPanel(const Ref<GoodsInfo>& goods);
void installOffers(Game& game);  // from now on, gained items are offered
