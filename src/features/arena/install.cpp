/*
 * Sets up the arena features on the game by calling the add function of each one in turn.
 */
#include "features/arena/install.h"

#include "features/arena/arenas.h"
#include "features/arena/chaos.h"
#include "features/arena/contest.h"
#include "features/arena/duel.h"
#include "features/arena/posts.h"
#include "features/arena/race.h"

void installArena(Game& game) {
  addArenas(game);
  addChaos(game);
  addDuel(game);
  addContest(game);
  addRace(game);
  addPosts(game);
}
