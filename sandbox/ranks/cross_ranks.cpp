/*
 * Passes each request for a ranking to the function supplied for its type, and refuses types that
 * have none. Purchases of gold go to recharges_, which everySecond() also prompts to close its
 * day. loggedIn() tells the client whether to show that ranking; it runs again on a new day and
 * when the hero reaches the level for it.
 */
#include "sandbox/ranks/cross_ranks.h"

#include "protocol/welfare.h"
#include "sandbox/promotions/introduced_at.h"

namespace sandbox {

// The ranking by gold bought runs in the first week after the hero's creation, and always on the trial server.
static bool runsFor(World& world, const Hero& hero) { return hero.onTrial() || world.daysSinceOpening(hero) < 7; }

CrossRanks::CrossRanks(World& theWorld) : Topic(theWorld) {
  supply(CrossRank::recharge, [this](Player& player, auto& request) { recharges_.show(player, request); });
  on<CrossRankRequest>(MessageType::CROSS_RECHARGE_RANK_INFO, [this](Player& player, auto& request) {
    if (auto answer = answers_.find(request.type); answer != answers_.end()) answer->second(player, request);
    else world.refuse(player);
  });
}

void CrossRanks::loggedIn(Player& player) {
  ConsumenGiftShow show;
  bool shown = player.level >= IntroducedAt::rechargeRank && runsFor(world, player.hero);
  // The notice holds until the next midnight, when newDay() sends a fresh one.
  show.events.push_back({ConsumenGiftShow::crossRecharge, shown, world.midnight() + World::DAY});
  player.send(MessageType::CONSUMENGIFTSHOW, show);
}

void CrossRanks::levelled(Player& player, int before) {
  // Comparing both levels catches the threshold even if several levels are gained at once.
  if (before < IntroducedAt::rechargeRank && player.level >= IntroducedAt::rechargeRank) loggedIn(player);
}

void CrossRanks::did(Player& player, const Deed& deed) {
  if (deed.kind == Deed::recharged && runsFor(world, player.hero)) recharges_.add(player.id, deed.count);
}

template class Listed<CrossRanks>;

}  // namespace sandbox
