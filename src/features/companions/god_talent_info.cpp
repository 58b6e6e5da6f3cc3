/*
 * Takes over the god companion's talent values from the server and tells listeners once all of
 * them are set.
 */
#include "features/companions/god_talent_info.h"

#include "core/events/companions.h"
#include "data/static/companions/companion_facts.h"
#include "engine/base/find.h"
#include "protocol/companions.h"

Model<GodTalentInfo> models::godTalentInfo;

void GodTalentInfo::updateGodTalentInfo(const GodTalentUpdate& update) {
  times = update.times;
  // A negative number from the server is stored as 0.
  today_times = std::max(0, update.todayTimes);
  recharge_times = update.rechargeTimes;
  recharge = update.recharge;
  wish = update.wish;
  // Only attributes already in the list are updated, and unknown ids are ignored. The list must
  // therefore have been filled by clearAllData() before.
  for (auto& newValue : update.values)
    if (auto* attribute = findBy(attrList, newValue.propertyId, &PropertyInfo::propertyId)) attribute->propertyValue = newValue.value;
  dispatch(GlobalEventType::god_talent_update);
}

void GodTalentInfo::clearAllData() {
  times = today_times = recharge_times = recharge = wish = 0;
  attrList.clear();
  // Refills the list with one entry for each attribute of the god.
  for (int id : companionFacts(CompanionKind::god).attributes) attrList.push_back({id});
}
