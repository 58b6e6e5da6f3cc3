// Recharging: the offers, the VIP levels that it leads to, and its first gifts.
#pragma once

class Game;

void installRecharge(Game& game);
