// Installs the gifts for spending or buying gold, the gifts of a new server, the red packets, and the menu icons of all timed events.
#pragma once

class Game;

void installGifts(Game& game);
