#pragma once
// The own player's child companion.
#include "core/event.h"
#include "data/model/model.h"

class ChildInfo : public EventDispatcher {
 public:
  int level = 0;  // 0: the player has none yet

  void clearAllData() { level = 0; }
};

namespace models {
extern Model<ChildInfo> childInfo;
}
