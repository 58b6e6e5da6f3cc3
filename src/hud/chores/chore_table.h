#pragma once
// The chores: daily activities that the HUD lists below the tasks. Most are derived from redDots() and models::copyInfo. For those named by
// `Chore`, their feature supplies a function that tells whether they are open:
//
//   chores().supply(Chore::child, [] { return models::childInfo->level == 0; }).on(*models::childInfo, GlobalEventType::childInfoUpdate);
#include <string>
#include <vector>

#include "hud/supplied_values.h"

enum class Chore { demonTower, child };
SuppliedValues<Chore, bool>& chores();

struct OpenChore {
  int kind = 0;
  std::string title, status;
  void (*open)() = nullptr;
  bool operator==(const OpenChore&) const = default;
};
std::vector<OpenChore> findOpenChores();  // in the order shown by the HUD
