/*
 * Declares the single call that adds the guild war's screens.
 */
#pragma once

class Game;

void installGuildWar(Game& game);
