#pragma once

class Game;
void installHud(Game& game);  // adds the in-game display, which appears with the first map
