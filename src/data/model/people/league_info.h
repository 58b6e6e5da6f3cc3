#pragma once
// The own guild.
#include "core/event.h"
#include "data/model/model.h"

class LeagueInfo : public EventDispatcher {
 public:
  int level = 0;
  int myGongxian = 0;  // the own contribution, which its shop takes; league_myInfo tells of a change

  void clearAllData() { level = myGongxian = 0; }
};

namespace models {
extern Model<LeagueInfo> leagueInfo;
}
