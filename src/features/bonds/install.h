/*
 * Declares the function that adds marriages and oaths to the game.
 */
#pragma once

class Game;
void installBonds(Game& game);
