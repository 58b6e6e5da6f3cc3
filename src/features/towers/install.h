#pragma once

class Game;

/* The definition leaves the parameter unnamed, so nothing reads `game`. */
void installTowers(Game& game);
