#include "features/daily/achievement_rules.h"

#include <algorithm>

#include "data/model/activities/activity_info.h"
#include "protocol/daily.h"

static AchievementStep::State stateOf(const ActivityAchievementTemplateInfo& step) {
  auto& info = *models::activityInfo;
  bool ladder = step.type == ActivityAchievementTemplateInfo::LADDER, reached = false;
  auto found = info.achievementInfoList.find(step.type);
  if (found == info.achievementInfoList.end()) reached = ladder && step.condition <= info.achievementCount;
  else if (found->second.mode == AchievementRecord::atLeast)
    reached = step.condition <= (ladder ? info.achievementCount : found->second.progress);
  else if (found->second.mode == AchievementRecord::atMost) reached = step.condition >= found->second.progress;
  else return AchievementStep::unknown;
  return reached && !isAchievementClaimed(step.type, step.id) ? AchievementStep::claimable : AchievementStep::open;
}

AchievementStep currentAchievementStep(int type) {
  auto steps = allTemplates::activityAchievementTemplateList->getInfoByType(type);
  int position = 0;
  for (auto* step : steps)
    if (!isAchievementClaimed(type, ++position)) return {step, stateOf(*step)};
  return {steps.empty() ? nullptr : steps.back(), AchievementStep::finished};
}

bool isAchievementClaimed(int type, int id) {
  auto& records = models::activityInfo->achievementInfoList;
  auto found = records.find(type);
  return found != records.end() && std::ranges::count(found->second.taken, id) > 0;
}

bool anyAchievementToClaim() {
  return std::ranges::any_of(allTemplates::activityAchievementTemplateList->getTypes(),
                             [](int type) { return currentAchievementStep(type).state == AchievementStep::claimable; });
}
