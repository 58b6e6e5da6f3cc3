// The gifts of timed events: for spending, for recharging, of a new server; red packets; and the icons of all those events.
#pragma once

class Game;

void installGifts(Game& game);
