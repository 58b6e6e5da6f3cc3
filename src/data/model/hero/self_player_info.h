#pragma once
// The own player: selfInfo(). It is there from the start, with the user id 0 until a role was entered, and
// outlives each log-out.
#include <functional>
#include <vector>

#include "core/triggers.h"
#include "data/model/goods/money_info.h"
#include "data/model/hero/player_info.h"
#include "data/model/model.h"
#include "data/model/welfare/vip_info.h"
#include "engine/base/geometry.h"

struct UpdateUserInfo;

class SelfPlayerInfo : public DetailPlayerInfo {
 public:
  std::string account, shortAccount;  // the second without the channel's prefix
  int64_t exp = 0;                    // all that was gained since level 1
  int baggageMaxCount = 0;
  int qinmidu = 0;  // how close the partners are
  int wakeUpState = 0;
  std::array<int, 8> companionStages{};  // by kind, 1 pet to 7 dragon soul; 0 = none, or a pet that stays at home
  MoneyInfo moneyInfo{*this};
  VipInfo vipInfo;
  Point scenePos;  // where its figure stood last

  // What he goes on with when the next map is this one, or any (0). Whatever else he sets out for ends it.
  struct Errand {
    int mapId = 0;
    std::function<void()> goOn;
  };
  Errand errand;
  std::vector<TriggerInfo> outCopyTrigger;  // runs when the copy is left

  SelfPlayerInfo() = default;
  SelfPlayerInfo(const SelfPlayerInfo&) = delete;
  void setLevel(int value) override;  // the first one after entering is silent
  void updateCombat(int value) override;
  bool hasMount() const { return companionStages[2] > 0; }
  void updateExp(int64_t value);
  void updateHonour(int value);
  void updatePrestige(int value);
  void updateQinmidu(int value);
  void updateCharm(int value);
  void updateRenqi(int value);
  void updateWakeUpState(int value);
  void changeCharacter(int monsterId);  // forces a look on the own figure; 0 = its own again
  void clearAllData() override;

  void setSelfPlayer(const SelfRecord& self);
  void apply(const UpdateUserInfo& values);

 private:
  void updateValue(int& field, int value, EventType<> event);
};

namespace models {
extern Model<SelfPlayerInfo> selfPlayerInfo;
}

inline SelfPlayerInfo& selfInfo() { return *models::selfPlayerInfo; }
inline bool isSelf(int64_t userId) { return userId == selfInfo().userId; }
