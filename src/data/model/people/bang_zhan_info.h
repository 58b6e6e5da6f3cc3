#pragma once
// The war of the guilds.
#include "core/event.h"
#include "data/model/model.h"

class BangZhanInfo : public EventDispatcher {
 public:
  int applicantNum = 0;  // guilds that have applied; bangzhan_applicantNum tells of a change

  void setApplicantNum(int count);
  void clearAllData() { applicantNum = 0; }
};

namespace models {
extern Model<BangZhanInfo> bangZhanInfo;
}
