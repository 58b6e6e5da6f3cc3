#pragma once
// The local player, available as selfInfo(). The object exists from the start and is kept after log-out. Its user id is 0 until a hero
// has entered the world.
#include <functional>
#include <vector>

#include "core/triggers.h"
#include "data/model/goods/money_info.h"
#include "data/model/hero/player_info.h"
#include "data/model/model.h"
#include "data/model/welfare/vip_info.h"
#include "engine/base/geometry.h"
#include "protocol/companion_kind.h"

struct UpdateUserInfo;

class SelfPlayerInfo : public DetailPlayerInfo {
 public:
  std::string account;
  std::string shortAccount;  // without the prefix of the distribution channel
  int64_t exp = 0;           // total experience since level 1
  int baggageMaxCount = 0;   // number of bag positions that the player owns
  int qinmidu = 0;           // intimacy with the marriage partner
  int wakeUpState = 0;
  std::array<int, 8> companionStages{};  // by CompanionKind; 0 = the player does not have this companion
  MoneyInfo moneyInfo{*this};
  VipInfo vipInfo;
  Point scenePos;

  // An action that the player started and that continues after the next map change or revival, if the player is then on the map `mapId`
  // (0 = any map). It is cancelled when the player starts to go somewhere else.
  struct Errand {
    int mapId = 0;
    std::function<void()> goOn;
  };
  Errand errand;
  std::vector<TriggerInfo> outCopyTrigger;

  SelfPlayerInfo() = default;
  SelfPlayerInfo(const SelfPlayerInfo&) = delete;
  void setLevel(int value) override;  // dispatches no event for the first level, which arrives when the hero enters the world
  void updateCombat(int value) override;
  bool hasMount() const { return companionStages[CompanionKind::rider] > 0; }
  void updateExp(int64_t value);
  void updateHonour(int value);
  void updatePrestige(int value);
  void updateQinmidu(int value);
  void updateCharm(int value);
  void updateRenqi(int value);
  void updateWakeUpState(int value);
  void changeCharacter(int monsterId);  // draws the player's figure as a monster; 0 = normal appearance; unused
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
bool isAwakened();  // whether the player's hero has the second form of the career
BaseCareer baseCareer();
bool isForCareer(BaseCareer needed);  // whether something is for the career of the player's hero
