/*
 * Adds the forge's window, message handlers and red dots to the game.
 */
#pragma once

class Game;
void installForge(Game& game);
