/*
 * Answers a request about a hero with three messages: the full description, the summaries of the
 * companions and the names of the sworn brothers. It keeps no state of its own; describeAll() and
 * swornNames() gather everything from other topics at the time of the request. An unknown id gets
 * an empty description and a refusal.
 */
#include "sandbox/ranks/inspections.h"

#include "sandbox/bag/bag.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/bonds/oaths.h"
#include "sandbox/companions/companions.h"
#include "sandbox/forge/gems.h"
#include "sandbox/hero/growth.h"
#include "sandbox/hero/wardrobes.h"

namespace sandbox {

Inspections::Inspections(World& theWorld) : Topic(theWorld) { on(MessageType::INFO_QUERY, &Inspections::inspect); }

void Inspections::inspect(Player& viewer, const InfoQueryRequest& request) {
  auto* hero = world.hero(request.userId);
  if (!hero) {
    viewer.send(MessageType::INFO_QUERY, InfoQuery{});
    return world.refuse(viewer);
  }
  viewer.send(MessageType::INFO_QUERY, describeAll(*hero));
  world.topic<Companions>().tellSummaries(viewer, *hero);
  viewer.send(MessageType::OATH_INFO_2, swornNames(*hero));
}

InfoQuery Inspections::describeAll(const Hero& hero) {
  InfoQuery all;
  all.userId = hero.id;
  for (auto& place : world.topic<Gems>().listOf(hero).places) {
    // Each place starts with three levels of 0, so empty slots stay 0. Slot numbers count from 1,
    // and at() throws for a number outside 1 to 3.
    auto& gems = all.gems.emplace_back(place.place, std::vector<int>(3));
    for (auto& slot : place.slots) gems.levels.at(static_cast<size_t>(slot.number) - 1) = slot.level;
  }
  all.detail = world.growth.details(hero);
  // Places below Bag::FIRST are those of worn equipment; the contents of the bag are left out.
  for (auto& [place, item] : hero.items)
    if (place < Bag::FIRST) all.equipment.push_back({place, describe(item, place)});
  all.companionPieces = world.topic<Companions>().piecesOf(hero);
  // A partner who can't be found leaves the hero shown as unmarried.
  if (auto* partner = world.hero(world.topic<Marriages>().partnerOf(hero.id))) {
    all.married = true;
    all.marryName = partner->name;
  }
  all.hasFashion = all.hasFootPrints = true;
  all.fashion = world.topic<Wardrobes>().costumesOf(hero);
  all.footPrints = world.topic<Wardrobes>().footPrintsOf(hero);
  return all;
}

SwornNames Inspections::swornNames(const Hero& hero) {
  SwornNames sworn;
  // The member list includes the hero himself, who is skipped, as are members who no longer
  // resolve to a hero.
  for (int64_t id : world.topic<Oaths>().membersWith(hero.id))
    if (auto* brother = id != hero.id ? world.hero(id) : nullptr) sworn.names.push_back(brother->name);
  return sworn;
}

template class Listed<Inspections>;

}  // namespace sandbox
