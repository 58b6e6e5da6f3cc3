/*
 * Copies the server's messages about daily activities into the model and dispatches an event after
 * each, once the data is in place. Remaining times, achievements and doubled rewards are merged by
 * key, so entries that a message leaves out keep their old value. Opened chests and points are
 * replaced as a whole.
 */
#include "data/model/activities/activity_info.h"

#include "core/events/daily.h"

Model<ActivityInfo> models::activityInfo;

void ActivityInfo::initInfo(const BriskInfo& message) {
  for (auto [id, timesLeft] : message.activities) infoList[id] = timesLeft;
  dispatch(GlobalEventType::activity_info);
}

void ActivityInfo::initAward(const BriskAwardInfo& message) {
  awardList = {message.openedChests.begin(), message.openedChests.end()};
  activity = message.points;
  dispatch(GlobalEventType::activity_award);
}

void ActivityInfo::achievementInfo(const AchievementInfo& message) {
  achievementCount = message.points;
  for (auto& record : message.records) achievementInfoList[record.type] = record;
  dispatch(GlobalEventType::activity_achievement_info);
}

void ActivityInfo::showDoubleWelfare(const DoubleWelfare& message) {
  for (auto [reward, isDoubled] : message.changes) {
    if (isDoubled) doubleWelfare_.insert(reward);
    else doubleWelfare_.erase(reward);
  }
  dispatch(GlobalEventType::doubleWelfareShow);
}

// Dispatches nothing, so listeners are not told of the reset until the next message arrives.
void ActivityInfo::clearAllData() {
  activity = achievementCount = 0;
  infoList.clear();
  awardList.clear();
  achievementInfoList.clear();
}
