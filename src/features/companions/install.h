/*
 * Declares the call that adds the companion pages, messages and checks to the game.
 */
#pragma once

class Game;

void installCompanions(Game& game);
