/*
 * Declares the one call that connects the wheels to the game.
 */
#pragma once

class Game;

void installWheels(Game& game);
