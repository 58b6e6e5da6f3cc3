#include "sandbox/copies/searches.h"

#include "sandbox/copies/copies.h"

namespace sandbox {

bool Searches::isFree(const Player& player) { return player.field && player.alive() && !isInCopy(player); }

bool Searches::isInCopy(const Player& player) { return world_.topic<Copies>().runOf(player) != nullptr; }

void Searches::end(Player& player) { search_[player] = {}; }

void Searches::begin(Player& player, int copyId, const Found& found, int64_t ms) {
  search_[player] = {++last_, copyId};
  world_.after(ms, [this, id = player.id, number = last_, found, ms] {
    if (auto* one = world_.player(id); one && search_[*one].number == number) over(*one, found, ms);
  });
}

void Searches::over(Player& player, const Found& found, int64_t ms) {
  int copyId = std::exchange(search_[player], {}).copyId;
  if (isInCopy(player)) return;
  if (!isFree(player)) return begin(player, copyId, found, ms);
  auto people = world_.people();
  std::erase_if(people, [&](auto* one) {
    return one != &player && (search_[*one].copyId != copyId || one->hero.onTrial() != player.hero.onTrial() || !isFree(*one));
  });
  // In the order in which they began to search. `player` comes first, because a search that is over has the number 0.
  std::ranges::sort(people, {}, [this](auto* one) { return search_[*one].number; });
  found(people);
  for (auto* one : people)
    if (isInCopy(*one)) end(*one);
}

}  // namespace sandbox
