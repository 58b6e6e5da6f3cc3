// The four wheels of fortune.
#pragma once

class Game;

void installWheels(Game& game);
