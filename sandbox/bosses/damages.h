#pragma once
// The damage that each hero has dealt to one boss.
#include "protocol/bosses.h"
#include "sandbox/figures.h"

namespace sandbox {

class Damages {
 public:
  void add(const Player& attacker, int damage) {
    SceneBossHeartInfo noDamage{attacker.id, 0, attacker.hero.name, attacker.hero.server};
    auto [entry, isNew] = dealt_.try_emplace(attacker.id, noDamage);
    entry->second.heartHp += damage;
  }
  void resetAll() {  // keeps the heroes with 0 damage, because the client keeps the last damage of heroes whom the next list lacks
    for (auto& [id, record] : dealt_) record.heartHp = 0;
  }
  // Call this when the clients on the map know of the reset. Later visitors need not see who fought the boss before.
  void removeReset() {
    std::erase_if(dealt_, [](auto& entry) { return entry.second.heartHp == 0; });
  }
  std::vector<SceneBossHeartInfo> list() const {
    std::vector<SceneBossHeartInfo> all;
    for (auto& [id, record] : dealt_) all.push_back(record);
    return all;
  }

 private:
  std::map<int64_t, SceneBossHeartInfo> dealt_;
};

}  // namespace sandbox
