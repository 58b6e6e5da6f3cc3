#include "features/daily/achievement_rules.h"

#include <algorithm>

#include "data/model/activities/activity_info.h"
#include "protocol/daily.h"

static AchievementStep::State achievementState(const ActivityAchievementTemplateInfo& step) {
  auto& info = *models::activityInfo;
  bool countsPoints = step.type == ActivityAchievementTemplateInfo::TOTAL_POINTS_TYPE;
  bool isReached = false;
  auto record = info.achievementInfoList.find(step.type);
  if (record == info.achievementInfoList.end()) isReached = countsPoints && step.condition <= info.achievementCount;
  else if (record->second.mode == AchievementRecord::atLeast)
    isReached = step.condition <= (countsPoints ? info.achievementCount : record->second.progress);
  else if (record->second.mode == AchievementRecord::atMost) isReached = step.condition >= record->second.progress;
  else return AchievementStep::unknown;
  return isReached && !isAchievementClaimed(step.type, step.id) ? AchievementStep::claimable : AchievementStep::open;
}

AchievementStep currentAchievementStep(int type) {
  auto steps = allTemplates::activityAchievementTemplateList->getInfoByType(type);
  int id = 0;
  for (auto* step : steps) {
    ++id;
    if (!isAchievementClaimed(type, id)) return {step, achievementState(*step)};
  }
  return {steps.empty() ? nullptr : steps.back(), AchievementStep::finished};
}

bool isAchievementClaimed(int type, int id) {
  auto& records = models::activityInfo->achievementInfoList;
  auto record = records.find(type);
  return record != records.end() && std::ranges::count(record->second.claimedIds, id) > 0;
}

bool hasClaimableAchievement() {
  return std::ranges::any_of(allTemplates::activityAchievementTemplateList->getTypes(),
                             [](int type) { return currentAchievementStep(type).state == AchievementStep::claimable; });
}
