#pragma once
// Costumes and footprints of a player. The models below belong to the local player; an inspected player has separate objects.
#include <map>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"
#include "engine/base/find.h"

struct FashionRecord;
struct FootPrintRecord;

class FashionInfo : public RefCounted, public EventDispatcher {
 public:
  int currentFashion = 0;  // 0 = none
  std::vector<int> hasIdList, hasStarIdList;
  std::map<int, int> hasStarList;  // costume id to stars

  void updateFashionInfo(const FashionRecord& record);
  void clearAllData();
  bool has(int id) const { return contains(hasIdList, id); }
  std::map<int, int> usedByChildFashion() const;  // stars of the owned costumes, by the id of the item that upgrades them; unused
};

class FootPrintInfo : public RefCounted, public EventDispatcher {
 public:
  int currentFootPrint = 0;    // 0 = none
  std::map<int, int> hasList;  // footprint id to stars

  void updateFootPrintInfo(const FootPrintRecord& record);
  void clearAllData();
};

namespace models {
extern Model<FashionInfo> fashionInfo;
extern Model<FootPrintInfo> footPrintInfo;
}  // namespace models
