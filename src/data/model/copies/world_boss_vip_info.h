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
  std::optional<int64_t> getFlushTime(int copyId) const;  // server time in seconds; nullopt if unknown
  void clearAllData() { flushTime_.clear(); }

 private:
  std::map<int, int64_t> flushTime_;
};

namespace models {
extern Model<WorldBossVipInfo> worldBossVipInfo;
}
