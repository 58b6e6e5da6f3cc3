#pragma once
// A post is an office that a player wins by defeating its guardian, and holds until another player wins it. There are two lists of six
// posts, called "gods" and "demons".

#include <map>

#include "core/event.h"
#include "core/server_time.h"
#include "data/model/model.h"
#include "protocol/posts.h"

class Game;

class DrevoInfo : public EventDispatcher {
 public:
  std::map<int, PostRecord> missions;   // by id; only posts that exist in the table
  ServerTime shenCDTime{}, moCDTime{};  // from when the player can challenge again

  void initData(const DvInfo& message);
  void resetTime(const DvResetTime& message);
  void rankChange(const DrevorankChange& message);
  int64_t secondsUntilChallenge(int copyId) const;  // negative once that time has passed
  void clearAllData();
};

namespace models {
extern Model<DrevoInfo> drevoInfo;
}

void addPosts(Game& game);
