/*
 * Declares the one call that installs the dungeon screens and messages.
 */
#pragma once
class Game;

void installCopies(Game& game);
