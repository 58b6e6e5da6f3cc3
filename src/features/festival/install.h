#pragma once
// The shopping festival.

class Game;

void installFestival(Game& game);
