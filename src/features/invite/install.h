/*
 * Declares the function that sets up the invite feature.
 */
#pragma once

class Game;
void installInvite(Game& game);
