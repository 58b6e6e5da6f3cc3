/*
 * Passes each request for a daily ranking to the answer registered for its type, and feeds
 * purchases of gold into the one ranking kept here. setAnswer() holds one answer per type, so a
 * later call replaces an earlier one. The same test of the hero's age decides whether the ranking
 * is announced and whether a purchase counts.
 */
#include "sandbox/leaderboards/cross_ranks.h"

#include "protocol/welfare.h"
#include "sandbox/promotions/introduced_at.h"

namespace sandbox {

// The ranking by gold bought runs in the first week after the hero's creation, and always on the trial server.
static bool isRunningFor(World& world, const Hero& hero) { return hero.isOnTrial() || world.daysSinceOpening(hero) < 7; }

CrossRanks::CrossRanks(World& theWorld) : Feature(theWorld) {
  setAnswer(CrossRank::recharge, [this](Player& player, auto& request) { recharges_.sendPage(player, request); });
  on(MessageType::CROSS_RECHARGE_RANK_INFO, [this](Player& player, auto& request) {
    // A type for which no answer was registered is refused without a text.
    if (auto* answer = findIn(answers_, request.type)) (*answer)(player, request);
    else world.refuseSilently(player);
  });
}

void CrossRanks::sendEvent(Player& player) {
  ConsumenGiftShow show;
  bool isShown = player.level >= IntroducedAt::rechargeRank && isRunningFor(world, player.hero);
  show.events.push_back({ConsumenGiftShow::crossRecharge, isShown, world.endOfToday()});
  player.send(MessageType::CONSUMENGIFTSHOW, show);
}

void CrossRanks::onLevelUp(Player& player, int previousLevel) {
  // Sends only when the level is crossed, so a jump over several levels also triggers it, once.
  if (previousLevel < IntroducedAt::rechargeRank && player.level >= IntroducedAt::rechargeRank) sendEvent(player);
}

void CrossRanks::onDeed(Player& player, const Deed& deed) {
  if (deed.kind == Deed::recharged && isRunningFor(world, player.hero)) recharges_.add(player.id, deed.count);
}

void Features::addCrossRanks(World& world) { world.feature<CrossRanks>(); }

}  // namespace sandbox
