#pragma once

class Game;
void installWorld(Game& game);  // adds the map and everything on it to the game
