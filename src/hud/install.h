#pragma once

class Game;
void installHud(Game& game);  // adds the HUD, which appears with the first map
