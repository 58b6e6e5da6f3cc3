/*
 * Declares the call that sets up the guard feature for a game.
 */
#pragma once

class Game;

void installGuard(Game& game);
