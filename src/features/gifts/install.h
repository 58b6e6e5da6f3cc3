// Installs the gifts of timed events (for spending or buying gold, for a new server), the red packets, and the icons of these events.
#pragma once

class Game;

void installGifts(Game& game);
