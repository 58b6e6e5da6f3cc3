#pragma once
// The lists of the gods and of the demons: six posts each, held by a guardian or by the player who has beaten it.

#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/posts.h"

class Game;

class DrevoInfo : public EventDispatcher {
 public:
  std::map<int, PostRecord> missions;    // by id; only posts that the table has
  int64_t shenCDTime = 0, moCDTime = 0;  // s

  void initData(const DvInfo& message);
  void resetTime(const DvResetTime& message);
  void rankChange(const DrevorankChange& message);
  int64_t secondsToWait(int copyId) const;  // until the next challenge; below 0 when that time has passed
  void clearAllData();
};

namespace models {
extern Model<DrevoInfo> drevoInfo;
}

void addPosts(Game& game);
