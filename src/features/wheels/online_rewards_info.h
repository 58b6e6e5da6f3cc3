// State of the wheel of fortune that rewards time spent online: the next draw, and how long the player has been online.
#pragma once
#include "core/event.h"
#include "data/model/model.h"
#include "protocol/wheels.h"

struct OnlineRewardsTemplateInfo;

class OnlineRewardsInfo : public EventDispatcher {
 public:
  int num = -1;  // number of the next draw; -1 until the server has sent it

  void update(const OnlineAwardInfo& message);
  void draw();  // requests a prize from the server
  void pickReturn(const WheelPrizes& message);
  void clearAllData() { num = drawn_ = -1; }

  const OnlineRewardsTemplateInfo* nextDraw() const;  // nullptr once all draws are made
  int64_t getOnlineTime() const;
  int64_t secondsUntilNext() const;

 private:
  // Seconds online, and the local time in ms at which they were received. The server's time cannot be used, because it may arrive later.
  int64_t time_ = 0, toldAt_ = 0;
  int drawn_ = -1;  // the draw that was requested; `num` may change before its prize arrives
};

namespace models {
extern Model<OnlineRewardsInfo> onlineRewardsInfo;
}

void hearOnlineRewards();
