#pragma once
// The two races of the spirit realm, for the most damage to three bosses. Their page belongs to the daily copies.

class Game;

void addRace(Game& game);
