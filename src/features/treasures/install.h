/*
 * Declares the call that adds the treasures to a game.
 */
#pragma once

class Game;
void installTreasures(Game& game);
