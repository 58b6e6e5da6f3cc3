/*
 * Declares the call that connects the character panels to the game.
 */
#pragma once

class Game;

void installCharacter(Game& game);
