#pragma once
// The local player's spirit vein: a chain of points that are lit one after another.

#include "core/event.h"
#include "data/model/model.h"

class LingMaiInfo : public EventDispatcher {
 public:
  static constexpr int FREE_TRIES = 3;

  int currentLevel = 0;  // number of lit points
  int number = 0;        // attempts made today
  int luckyNum = 0;

  void setCurrentLevel(int level, int tries, int newLuck);
  void clearAllData() { currentLevel = number = luckyNum = 0; }

  bool isComplete() const;
  static int tryPrice(int triesBefore);  // in gold
};

namespace models {
extern Model<LingMaiInfo> lingMaiInfo;
}
