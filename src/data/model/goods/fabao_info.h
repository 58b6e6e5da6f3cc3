#pragma once
// The levels of the player's magic treasures.
#include <map>

#include "core/event.h"
#include "data/model/model.h"

struct FabaoList;

class FabaoInfo : public EventDispatcher {
 public:
  void initData(const FabaoList& list);  // treasures that the list does not contain keep their levels
  void clearAllData() { levels_.clear(); }
  int getLevel(int id) const;  // 0 = not activated yet
  int totalLevels() const;

 private:
  std::map<int, int> levels_;
};

namespace models {
extern Model<FabaoInfo> fabaoInfo;
}
