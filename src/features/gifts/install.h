// Installs the gifts for spending gold, for buying gold and for playing on a new server, the red packets, and the menu icons of all timed
// events.
#pragma once

class Game;

void installGifts(Game& game);
