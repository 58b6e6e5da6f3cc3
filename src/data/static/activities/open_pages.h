#pragma once
// The pages of the window with the events of a new server. Each page shows the table rows whose OpenTemplateInfo::showType is its number.
#include <array>

#include "engine/base/find.h"
#include "protocol/companion_kind.h"

namespace OpenPageType {
enum Type : int {
  recharge = 2,
  spending = 3,
  stageGoals = 14,
  discountShop = 15,
  exchange = 16,
  playerGoal = 17,
  specialSale = 25,
  prestigeTitle = 26,
  growthPlan = 27,
  wheel = 28,
  redPackets = 29,
};
inline constexpr std::array GOAL_VIP_LEVELS{1, 3, 5};         // required by the three tiers of a stage goal
inline constexpr std::array RED_PACKET_BOXES{100, 400, 900};  // scores that win the boxes
inline constexpr size_t RACE_PLACES = 3;                      // number of ranks shown for each kind of companion
}  // namespace OpenPageType

struct CompanionPages {
  CompanionKind::Kind kind;
  int stages;  // the page with gifts for its stages
  int race;    // the page that ranks the players by this companion's combat power
  int goal;    // no page, but its type among the stage goals
};

inline constexpr CompanionPages COMPANION_PAGES[] = {{CompanionKind::pet, 4, 12, 15},     {CompanionKind::rider, 5, 9, 13},
                                                     {CompanionKind::wing, 6, 11, 14},    {CompanionKind::god, 8, 10, 17},
                                                     {CompanionKind::sprite, 7, 13, 16},  {CompanionKind::fazhen, 21, 23, 33},
                                                     {CompanionKind::longhun, 22, 24, 18}};

// Finds a companion by one of its numbers: companionPages(&CompanionPages::race, 9) returns the pages of the mount. Returns nullptr if no
// companion has this number.
inline const CompanionPages* companionPages(int CompanionPages::* field, int number) { return findBy(COMPANION_PAGES, number, field); }
