#pragma once
// The random draws that raise the attributes of the god weapon: their results, and how many were made today and are left.
// Dispatches god_talent_update.
#include <vector>

#include "core/event.h"
#include "data/model/model.h"
#include "data/static/hero/property_info.h"

struct GodTalentUpdate;

class GodTalentInfo : public EventDispatcher {
 public:
  int times = 0;           // multiplier in the latest draw's result
  int today_times = 0;     // draws today
  int recharge_times = 0;  // extra draws left
  int recharge = 0;        // gold bought towards the next extra draw
  int wish = 0;
  std::vector<PropertyInfo> attrList;  // the six attributes of the god weapon

  GodTalentInfo() { clearAllData(); }
  void updateGodTalentInfo(const GodTalentUpdate& update);
  void clearAllData();
};

namespace models {
extern Model<GodTalentInfo> godTalentInfo;
}
