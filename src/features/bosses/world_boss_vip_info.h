#pragma once
// When the boss of each VIP dungeon reappears.
#include <map>
#include <optional>

#include "core/event.h"
#include "data/model/model.h"

struct CopyWorldbossvip;

class WorldBossVipInfo : public EventDispatcher {
 public:
  void setWorldBossVipTime(const CopyWorldbossvip& message);
  std::optional<int64_t> getSecondsLeft(int copyId) const;  // 0 if the boss is there; nullopt if unknown
  void clearAllData() { flushTime_.clear(); }

 private:
  // By dungeon id: when the boss reappears, in ms of the frame clock, because the server's date may arrive later than this message.
  std::map<int, int64_t> flushTime_;
};

namespace models {
extern Model<WorldBossVipInfo> worldBossVipInfo;
}
