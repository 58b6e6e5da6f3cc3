/*
 * Declares the single call that adds the realms to the game.
 */
#pragma once
class Game;

void installRealms(Game& game);
