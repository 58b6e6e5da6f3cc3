#pragma once
// The shopping festival: a window with sales and rankings that is open for some days.

class Game;

void installFestival(Game& game);
