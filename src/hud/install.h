#pragma once

class Game;
void installHud(Game& game);  // the in-game display; it appears with the first map
