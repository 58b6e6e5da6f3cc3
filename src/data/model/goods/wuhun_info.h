#pragma once
// The player's martial soul.
#include "core/event.h"
#include "data/model/model.h"

struct WuhunRecord;

class WuHunInfo : public EventDispatcher {
 public:
  int level = 0;
  int wish = 0;  // gathered by tries that did not raise the level

  void updateInfo(const WuhunRecord& record);
  void clearAllData();

 private:
  bool updated_ = false;  // what the first message tells is no rise
};

namespace models {
extern Model<WuHunInfo> wuhunInfo;
}
