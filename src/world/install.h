#pragma once

class Game;
void installWorld(Game& game);  // the map and all that is on it
