/*
 * Declares the single call that adds the tutorial to a game.
 */
#pragma once

class Game;
void installTutorial(Game& game);
