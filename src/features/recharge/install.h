// Buying gold with real money: the offers, the VIP levels that buyers reach, and the gifts for first purchases.
#pragma once

class Game;

void installRecharge(Game& game);
