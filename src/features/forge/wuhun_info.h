#pragma once
// The martial soul, which the player upgrades in the forge to make the hero stronger.
#include "core/event.h"
#include "data/model/model.h"

struct WuhunRecord;

class WuHunInfo : public EventDispatcher {
 public:
  int level = 0;
  int wish = 0;  // progress gained by attempts that did not raise the level

  void updateInfo(const WuhunRecord& record);
  void clearAllData();

 private:
  bool updated_ = false;  // whether a level has arrived; the first one does not count as an upgrade
};

namespace models {
extern Model<WuHunInfo> wuhunInfo;
}
