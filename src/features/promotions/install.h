#pragma once
// The three windows of activities: of a new server, of merged servers, and of the operators.

class Game;

void installPromotions(Game& game);
