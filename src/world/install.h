#pragma once

class Game;
void installWorld(Game& game);  // the map and everything on it
