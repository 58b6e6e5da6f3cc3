/*
 * Offers the single call that adds the child feature to the game.
 */
#pragma once

class Game;
void installChild(Game& game);
