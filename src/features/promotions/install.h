#pragma once
// Adds three windows with activities: those of a new server, those of merged servers, and the operators' own.

class Game;

void installPromotions(Game& game);
