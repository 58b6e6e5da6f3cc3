/*
 * Declares the function that adds the bag to the game.
 */
#pragma once

class Game;
void installBag(Game& game);
