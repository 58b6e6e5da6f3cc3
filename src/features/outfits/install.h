/*
 * Declares the call that adds the outfit windows to the game.
 */
#pragma once

class Game;
void installOutfits(Game& game);
