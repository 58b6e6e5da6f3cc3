/*
 * Shows one hero to another player on request, in up to three messages: the full description, the
 * companions and the names of sworn members. It stores nothing itself; describeAll() gathers the
 * details from the features that own them, by hero and not by player, so the inspected hero need
 * not be playing.
 */
#include "sandbox/inspection/inspections.h"

#include "sandbox/bag/bag.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/bonds/oaths.h"
#include "sandbox/character/growth.h"
#include "sandbox/companions/companions.h"
#include "sandbox/forge/gems.h"
#include "sandbox/outfits/wardrobes.h"

namespace sandbox {

Inspections::Inspections(World& theWorld) : Feature(theWorld) { on(MessageType::INFO_QUERY, &Inspections::inspect); }

void Inspections::inspect(Player& viewer, const InfoQueryRequest& request) {
  auto* hero = world.hero(request.userId);
  if (!hero) {
    // An unknown id still gets an answer, an empty one, before the request is refused without a
    // text.
    viewer.send(MessageType::INFO_QUERY, {});
    return world.refuseSilently(viewer);
  }
  viewer.send(MessageType::INFO_QUERY, describeAll(*hero));
  world.feature<Companions>().sendSummaries(viewer, *hero);
  viewer.send(MessageType::OATH_INFO_2, swornNames(*hero));
}

InfoQuery Inspections::describeAll(const Hero& hero) {
  InfoQuery details;
  details.userId = hero.id;
  for (auto& worn : world.feature<Gems>().describe(hero).equipment) {
    // The list starts with a level of 0 for every gem position, so positions without a gem stay 0.
    // Gem numbers start at 1: gem 3 goes to index 2, and at() throws if a number does not fit.
    auto& gems = details.gems.emplace_back(worn.equipmentSlot, std::vector<int>(SlotGems::GEM_COUNT));
    for (auto& gem : worn.gems) gems.levels.at(gem.number - 1) = gem.level;
  }
  details.detail = world.growth.details(hero);
  // Slots below the first bag slot hold what is worn; the contents of the bag are left out.
  for (auto& [slot, item] : hero.items)
    if (slot < Bag::FIRST_BAG_SLOT) details.equipment.push_back({slot, describe(item, slot)});
  details.companionPieces = world.feature<Companions>().inspectedPieces(hero);
  // Without a partner who can be found, the marriage fields keep their defaults.
  if (auto* partner = world.hero(world.feature<Marriages>().partnerOf(hero.id))) {
    details.married = true;
    details.marryName = partner->name;
  }
  details.hasFashion = true;
  details.hasFootPrints = true;
  details.fashion = world.feature<Wardrobes>().costumesOf(hero);
  details.footPrints = world.feature<Wardrobes>().footPrintsOf(hero);
  return details;
}

SwornNames Inspections::swornNames(const Hero& hero) {
  SwornNames sworn;
  for (int64_t id : world.feature<Oaths>().oathMembers(hero.id)) {
    auto* member = world.hero(id);
    // The inspected hero is skipped, as are members who no longer resolve to a hero.
    if (member && id != hero.id) sworn.names.push_back(member->name);
  }
  return sworn;
}

void Features::addInspections(World& world) { world.feature<Inspections>(); }

}  // namespace sandbox
