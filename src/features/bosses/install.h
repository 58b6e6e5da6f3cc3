/*
 * Declares the call that adds the boss features to a game.
 */
#pragma once

class Game;

void installBosses(Game& game);
