/*
 * Declares the single call that hooks the treasure hunt into the game.
 */
#pragma once

class Game;

void installTreasureHunt(Game& game);
