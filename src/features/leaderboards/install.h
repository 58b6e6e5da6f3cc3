/*
 * Declares the function that sets up the leaderboards.
 */
#pragma once

class Game;
void installLeaderboards(Game& game);
