/*
 * Declares the function that sets up inspection of other players.
 */
#pragma once

class Game;
void installInspection(Game& game);
