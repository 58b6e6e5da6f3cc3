/*
 * Matches players by a numbered search: start() stores a fresh number with the dungeon id and sets
 * a timer that carries the same number. When the timer fires, finish() gathers the free players
 * who search for that dungeon and passes them to the callback, or starts over if the player isn't
 * free.
 */
#include "sandbox/copies/searches.h"

#include "sandbox/copies/copies.h"

namespace sandbox {

bool Searches::isFree(const Player& player) { return player.zone && player.isAlive() && !isInCopy(player); }

bool Searches::isInCopy(const Player& player) { return world_.feature<Copies>().runOf(player) != nullptr; }

void Searches::stop(Player& player) { searches_[player] = {}; }

void Searches::start(Player& player, int copyId, const OnFound& onFound, int64_t durationMs) {
  ++lastNumber_;
  searches_[player] = {lastNumber_, copyId};
  // Captures the id because the player may be gone when the timer fires. A stop or a newer start
  // changes the stored number, so an outdated timer does nothing.
  world_.runAfter(durationMs, [this, id = player.id, number = lastNumber_, onFound, durationMs] {
    auto* searcher = world_.player(id);
    if (searcher && searches_[*searcher].number == number) finish(*searcher, onFound, durationMs);
  });
}

void Searches::finish(Player& player, const OnFound& onFound, int64_t durationMs) {
  int copyId = searches_[player].copyId;
  searches_[player] = {};
  if (isInCopy(player)) return;
  if (!isFree(player)) return start(player, copyId, onFound, durationMs);
  auto players = world_.onlinePlayers();
  std::erase_if(players, [&](auto* candidate) {
    if (candidate == &player) return false;
    bool isOnSameServer = candidate->hero.isOnTrial() == player.hero.isOnTrial();
    return searches_[*candidate].copyId != copyId || !isOnSameServer || !isFree(*candidate);
  });
  // In the order in which they began to search. `player` comes first, because a search that is over has the number 0.
  std::ranges::sort(players, {}, [this](auto* searcher) { return searches_[*searcher].number; });
  onFound(players);
  // Clears the searches of those whom the callback brought in. The others keep their numbers and
  // their running timers.
  for (auto* searcher : players)
    if (isInCopy(*searcher)) stop(*searcher);
}

}  // namespace sandbox
