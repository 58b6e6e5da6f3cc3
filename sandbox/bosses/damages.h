#pragma once
// The damage that each hero has dealt to one boss.
#include "protocol/bosses.h"
#include "sandbox/figures.h"

namespace sandbox {

class Damages {
 public:
  void add(const Player& by, int damage) {
    dealt_.try_emplace(by.id, SceneBossHeartInfo{by.id, 0, by.hero.name, by.hero.server}).first->second.heartHp += damage;
  }
  void resetAll() {  // keeps the heroes with 0 damage, which makes the client remove them from its list
    for (auto& [id, record] : dealt_) record.heartHp = 0;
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
