#pragma once
// The chores: daily activities that the HUD lists below the tasks. Most are derived from redDots() and models::copyInfo. For a few, their
// feature supplies a function that tells whether they are open:
//
//   suppliedChores()
//       .supply(Chore::child, [] { return models::childInfo->level == 0; })
//       .on(*models::childInfo, GlobalEventType::childInfoUpdate);
#include <string>
#include <vector>

#include "hud/supplied_values.h"

enum class Chore {
  expedition = 1,
  demons,
  purgatory,
  material,
  guard,
  honourArena,
  prestigeArena,
  vipBosses,
  treasureHunt,
  grinding,
  guildBosses,
  demonTower,
  child,
  spiritRealm
};
SuppliedValues<Chore, bool>& suppliedChores();

struct OpenChore {
  Chore kind{};
  std::string title, status;
  void (*open)() = nullptr;
  bool operator==(const OpenChore&) const = default;
};
std::vector<OpenChore> findOpenChores();  // in the order shown by the HUD
