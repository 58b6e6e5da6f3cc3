#pragma once
// The oath of brotherhood between three players, and the peach tree that they grow together.
#include <optional>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/bonds.h"

class OathInfo : public EventDispatcher, public OathState {
 public:
  static constexpr int SEATS = 3;

  std::vector<OathMember> playerInfoList;  // includes the local player
  std::vector<int> valueList;              // numbers of the fruits that the player has taken, counted from 1

  void updateOathInfo(const OathState& state);
  void updateTheOtherPersonInfo(const TaoYuanRecord& garden);
  void clearAllData();

  bool isSworn() const { return oathPosition > 0; }
  std::vector<int64_t> getOtherUserId(std::optional<int> online = {}) const;
  std::vector<std::string> getOtherTwoName() const;
  int64_t growth() const;
  bool isTaken(int fruit) const;
  bool isCanGetAward(int fruit) const;
};

namespace models {
extern Model<OathInfo> oathInfo;
}
