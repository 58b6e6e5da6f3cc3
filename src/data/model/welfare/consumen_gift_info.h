#pragma once
// Which of the events around spending are running.
#include "core/event.h"
#include "data/model/model.h"

class ConsumenGiftInfo : public EventDispatcher {
 public:
  int integralMallEndTime = 0;  // of the VIP mall, in seconds

  void clearAllData() { integralMallEndTime = 0; }
};

namespace models {
extern Model<ConsumenGiftInfo> consumenGiftInfo;
}
