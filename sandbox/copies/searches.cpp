#include "sandbox/copies/searches.h"

#include "sandbox/copies/copies.h"

namespace sandbox {

bool Searches::isFree(const Player& player) { return player.field && player.alive() && !isInCopy(player); }

bool Searches::isInCopy(const Player& player) { return world_.topic<Copies>().runOf(player) != nullptr; }

bool Searches::isSearching(const Player& player) const { return std::ranges::count(all_, player.id, &Search::heroId) > 0; }

void Searches::end(const Player& player) {
  std::erase_if(all_, [&](auto& each) { return each.heroId == player.id; });
}

void Searches::begin(Player& player, int copyId, const Found& found, int64_t ms) {
  end(player);
  all_.push_back({++last_, copyId, player.id});
  world_.after(ms, [this, number = last_, found, ms] { over(number, found, ms); });
}

void Searches::over(int number, const Found& found, int64_t ms) {
  auto his = std::ranges::find(all_, number, &Search::number);
  if (his == all_.end()) return;
  int copyId = his->copyId;
  auto& player = *world_.player(his->heroId);
  end(player);
  if (isInCopy(player)) return;
  if (!isFree(player)) return begin(player, copyId, found, ms);
  std::vector<Player*> people{&player};
  for (auto& other : all_) {
    auto& one = *world_.player(other.heroId);
    if (other.copyId == copyId && one.hero.onTrial() == player.hero.onTrial() && isFree(one)) people.push_back(&one);
  }
  found(people);
  for (auto* one : people)
    if (isInCopy(*one)) end(*one);
}

}  // namespace sandbox
