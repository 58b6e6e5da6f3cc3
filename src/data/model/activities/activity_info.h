#pragma once
// What the player has done today and ever: activities, their points and chests, achievements, and which rewards are doubled.
#include <array>
#include <map>
#include <set>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/daily.h"

class ActivityInfo : public EventDispatcher {
 public:
  static constexpr std::array AWARD_POINTS{20, 40, 60, 80, 100};  // that the chests ask for
  enum Doubled { butterflyExp = 21, treasureDigExp = 22, prestige = 23, honour = 24, fortune = 28, vipBoss = 29, expPurchase = 31 };

  int activity = 0;             // points of today
  std::map<int, int> infoList;  // times left today, by activity; one that is missing has not been begun
  std::set<int> awardList;      // chests taken today
  int achievementCount = 0;
  std::map<int, AchievementRecord> achievementInfoList;  // by type

  bool canTakeAward(int points) const { return points <= activity && !awardList.contains(points); }
  bool isDoubled(int kind) const { return doubleWelfare_.contains(kind); }

  void initInfo(const BriskInfo& message);
  void initAward(const BriskAwardInfo& message);
  void achievementInfo(const AchievementInfo& message);
  void showDoubleWelfare(const DoubleWelfare& message);
  void clearAllData();  // what is doubled stays so

 private:
  std::set<int> doubleWelfare_;
};

namespace models {
extern Model<ActivityInfo> activityInfo;
}
