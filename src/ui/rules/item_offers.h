#pragma once
// Small offers at the right side of the screen: wear this, use this, show this title.
#include "data/model/goods/goods_info.h"

class Game;

double fightOf(const GoodsInfo& equipment);          // of the piece alone: the gems belong to the place
double gainOfWearing(const GoodsInfo& goods);        // in combat power, for the hero or his companion; endless for an empty place
void decline(const GoodsInfo& goods);                // he has said no: it is not offered again
void passOver(const GoodsInfo& goods);               // he has said nothing: others come first
void showUseItemPanel(const Ref<GoodsInfo>& goods);  // dropped while another is offered, but something to wear replaces something to use
void installOffers(Game& game);                      // from then on, what is won is offered
