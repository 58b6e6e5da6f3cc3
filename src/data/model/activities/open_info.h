#pragma once
// How far the player is with the awards of a new server. Raises playerInfo_openInfo.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/activities.h"

class OpenInfo : public EventDispatcher {
 public:
  void setSelfInfo(const OpenProgress& progress);
  const OpenSelfInfo* getSelfInfoById(int id) const;  // none if the server has told nothing of it
  int stageToClaim(int kind) const;                   // the first stage of this companion whose award waits; 0 = none
  void clearAllData();

 private:
  std::map<int, OpenSelfInfo> selfInfoList_;
  bool told_ = false;  // until then nobody knows what was claimed
};

namespace models {
extern Model<OpenInfo> openInfo;
}
