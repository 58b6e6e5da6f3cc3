#pragma once
// Small offers at the right side of the screen: wear this, use this, show this title.
#include "data/model/goods/goods_info.h"

class Game;

bool isBetterThanWorn(const GoodsInfo& goods);       // equipment of the own career: by stage, then by strength
void showUseItemPanel(const Ref<GoodsInfo>& goods);  // dropped while another item is offered
void installOffers(Game& game);                      // from then on, what is won is offered
