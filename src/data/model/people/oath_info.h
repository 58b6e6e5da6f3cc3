#pragma once
// The oath of the sworn brothers.
#include "core/event.h"
#include "data/model/model.h"

class OathInfo : public EventDispatcher {
 public:
  int oathPosition = 0;  // the own seat, 1 to 3; 0 = not sworn

  void clearAllData() { oathPosition = 0; }
};

namespace models {
extern Model<OathInfo> oathInfo;
}
