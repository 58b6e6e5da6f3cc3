// State of the gold-washing wheel: how many draws are left. Other messages about the wheel are only passed on, as events of this model.
#pragma once
#include "core/event.h"
#include "data/model/model.h"

class WashGoldInfo : public EventDispatcher {
 public:
  int times = 0;  // draws left
  void clearAllData() { times = 0; }
};

namespace models {
extern Model<WashGoldInfo> washGoldInfo;
}

void registerWashGoldMessages();
