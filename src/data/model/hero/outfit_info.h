#pragma once
// The costumes and footprints of a player: the own one's are models, those of an inspected one stand by themselves.
#include <algorithm>
#include <map>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"

struct FashionRecord;
struct FootPrintRecord;

class FashionInfo : public RefCounted, public EventDispatcher {
 public:
  int currentFashion = 0;  // 0 = none
  std::vector<int> hasIdList, hasStarIdList;
  std::map<int, int> hasStarList;  // stars by id

  void updateFashionInfo(const FashionRecord& record);
  void clearAllData();
  bool has(int id) const { return std::ranges::find(hasIdList, id) != hasIdList.end(); }
  std::map<int, int> usedByChildFashion() const;  // the stars of each owned costume, by the item that raises it
};

class FootPrintInfo : public RefCounted, public EventDispatcher {
 public:
  int currentFootPrint = 0;    // 0 = none
  std::map<int, int> hasList;  // stars by id

  void updateFootPrintInfo(const FootPrintRecord& record);
  void clearAllData();
};

namespace models {
extern Model<FashionInfo> fashionInfo;
extern Model<FootPrintInfo> footPrintInfo;
}  // namespace models
