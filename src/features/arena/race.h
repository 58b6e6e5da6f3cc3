#pragma once
// The two races of the spirit realm: three bosses, and who deals them the most damage. Their page is one of the daily copies.

class Game;

void addRace(Game& game);
