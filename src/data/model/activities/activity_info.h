#pragma once
// The player's daily activities with their points and chests, the achievements, and which rewards are doubled now.
#include <array>
#include <map>
#include <set>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/daily.h"

class ActivityInfo : public EventDispatcher {
 public:
  static constexpr std::array AWARD_POINTS{20, 40, 60, 80, 100};  // points required for each chest

  int activity = 0;             // points earned today
  std::map<int, int> infoList;  // activity id to remaining times today; an activity that is missing has not been started
  std::set<int> awardList;      // required points of the chests that were opened today
  int achievementCount = 0;
  std::map<int, AchievementRecord> achievementInfoList;  // by type

  bool canTakeAward(int points) const { return points <= activity && !awardList.contains(points); }
  bool isDoubled(DoubleWelfare::Reward reward) const { return doubleWelfare_.contains(reward); }

  void initInfo(const BriskInfo& message);
  void initAward(const BriskAwardInfo& message);
  void achievementInfo(const AchievementInfo& message);  // stores the points and steps that the server reports
  void showDoubleWelfare(const DoubleWelfare& message);
  void clearAllData();  // keeps doubleWelfare_

 private:
  std::set<DoubleWelfare::Reward> doubleWelfare_;
};

namespace models {
extern Model<ActivityInfo> activityInfo;
}
