// State of the gold-washing wheel: how many draws are left. Other messages about the wheel are only passed on, as events of this model.
#pragma once
#include "core/event.h"
#include "data/model/model.h"

class WashGoldInfo : public EventDispatcher {
 public:
  int drawsLeft = 0;
  void clearAllData() { drawsLeft = 0; }
};

namespace models {
extern Model<WashGoldInfo> washGoldInfo;
}

void registerWashGoldMessages();
