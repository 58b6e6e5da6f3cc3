#pragma once
// When the boss of each VIP copy reappears.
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
  std::map<int, int64_t> flushTime_;  // by copy id; local time in ms, because the server's date may arrive later
};

namespace models {
extern Model<WorldBossVipInfo> worldBossVipInfo;
}
