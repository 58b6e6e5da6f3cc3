// Adds the four wheels of fortune to the game.
#pragma once

class Game;

void installWheels(Game& game);
