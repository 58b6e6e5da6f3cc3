/*
 * Declares the one call that connects the treasure boxes to the game.
 */
#pragma once

class Game;
void installBoxes(Game& game);
