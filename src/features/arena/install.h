/*
 * Declares the single call that sets up the arena on a game.
 */
#pragma once
class Game;

void installArena(Game& game);
