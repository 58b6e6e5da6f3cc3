/*
 * Declares the call that adds the spirit vein to a game.
 */
#pragma once

class Game;

void installVeins(Game& game);
