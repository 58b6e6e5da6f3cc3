#pragma once
// The companions of the player whom the local player has inspected most recently. The server sends their equipment first, then a summary of
// each companion.
#include <array>
#include <map>

#include "data/model/model.h"
#include "protocol/companions.h"

struct InspectedCompanion : CompanionSummary {
  std::map<int, InspectedPiece> fiveEquip;  // by slot number
};

class InspectedCompanions {
 public:
  const InspectedCompanion& of(CompanionKind::Kind kind) const;
  void setEquipment(const std::vector<InspectedPiece>& pieces);  // replaces the equipment of all companions
  void update(CompanionKind::Kind kind, const CompanionSummary& summary);
  void clearAllData() { all_ = {}; }

 private:
  std::array<InspectedCompanion, 7> all_;
};

namespace models {
extern Model<InspectedCompanions> inspectedCompanions;
}
