#pragma once
// The two races of the spirit realm, won by the player who does the most damage to three bosses. Their page is in the window of the daily
// dungeons.

class Game;

void addRace(Game& game);
