// The wheel of the time online: which draw comes next, and for how long the player has been here.
#pragma once
#include "core/event.h"
#include "data/model/model.h"
#include "protocol/wheels.h"

struct OnlineRewardsTemplateInfo;

class OnlineRewardsInfo : public EventDispatcher {
 public:
  int num = -1;  // the next draw

  void update(const OnlineAwardInfo& message);
  void draw();  // sends the request
  void pickReturn(const WheelPrizes& message);
  void clearAllData() { num = drawn_ = -1; }

  const OnlineRewardsTemplateInfo* nextDraw() const;  // none: all are made
  int64_t getOnlineTime() const;
  int64_t secondsUntilNext() const;

 private:
  int64_t time_ = 0, toldAt_ = 0;  // seconds online, and when the server told them: its date may come later
  int drawn_ = -1;                 // the draw that was asked for; `num` may move on before its prize is told
};

namespace models {
extern Model<OnlineRewardsInfo> onlineRewardsInfo;
}

void hearOnlineRewards();
