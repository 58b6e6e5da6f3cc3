// State of the wheel of fortune that rewards time spent online: the next draw, and how long the player has been online.
#pragma once
#include "core/event.h"
#include "data/model/model.h"
#include "protocol/wheels.h"

struct OnlineRewardsTemplateInfo;

class OnlineRewardsInfo : public EventDispatcher {
 public:
  int num = -1;  // number of the next draw; -1 until the server has sent it

  void onInfo(const OnlineAwardInfo& message);
  void requestPrize();
  void pickReturn(const WheelPrizes& message);
  void clearAllData() {
    num = -1;
    requestedDrawId_ = -1;
  }

  const OnlineRewardsTemplateInfo* findNextDraw() const;  // nullptr once all draws are made
  int64_t getOnlineTime() const;                          // seconds that the player has been online today
  int64_t secondsUntilNext() const;

 private:
  int64_t onlineSeconds_ = 0;  // of today, at `receivedAtMs_`
  int64_t receivedAtMs_ = 0;   // local time, because the server's time may arrive later
  int requestedDrawId_ = -1;   // `num` may change before the prize arrives
};

namespace models {
extern Model<OnlineRewardsInfo> onlineRewardsInfo;
}

void registerOnlineRewardsMessages();
