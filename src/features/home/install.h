/*
 * Declares the one function that adds homes to a game.
 */
#pragma once

class Game;
void installHome(Game& game);
