/*
 * Works out the state of an achievement from the step templates and the player's records on each
 * call, and stores nothing. currentAchievementStep() finds the step to show and lets
 * achievementState() judge it, and hasClaimableAchievement() asks this of the types in turn until
 * one is claimable.
 */
#include "features/daily/achievement_rules.h"

#include <algorithm>

#include "data/model/activities/activity_info.h"
#include "engine/base/find.h"
#include "protocol/daily.h"

// The record's mode sets the direction of the comparison: with a condition of 10, a progress of 12
// reaches an atLeast step but not an atMost one. The points type compares the total points instead
// of the record's progress, so it can be reached even without a record.
static AchievementStep::State achievementState(const ActivityAchievementTemplateInfo& step) {
  auto& info = *models::activityInfo;
  bool countsPoints = step.type == ActivityAchievementTemplateInfo::TOTAL_POINTS_TYPE;
  bool isReached = false;
  auto* record = findIn(info.achievementInfoList, step.type);
  if (!record) isReached = countsPoints && step.condition <= info.achievementCount;
  else if (record->mode == AchievementRecord::atLeast)
    isReached = step.condition <= (countsPoints ? info.achievementCount : record->progress);
  else if (record->mode == AchievementRecord::atMost) isReached = step.condition >= record->progress;
  else return AchievementStep::unknown;
  return isReached && !isAchievementClaimed(step) ? AchievementStep::claimable : AchievementStep::open;
}

AchievementStep currentAchievementStep(int type) {
  auto steps = allTemplates::activityAchievementTemplateList->getInfoByType(type);
  auto* record = findIn(models::activityInfo->achievementInfoList, type);
  for (auto [number, step] : numbered(steps))
    if (!record || !contains(record->claimedIds, number)) return {step, achievementState(*step)};
  // The last step is returned so that a finished achievement still has a name and a reward to
  // show. The test for emptiness must come first, since back() is undefined on an empty list.
  return {steps.empty() ? nullptr : steps.back(), AchievementStep::finished};
}

// Without a record for the type, nothing counts as claimed.
bool isAchievementClaimed(const ActivityAchievementTemplateInfo& step) {
  auto* record = findIn(models::activityInfo->achievementInfoList, step.type);
  return record && contains(record->claimedIds, step.id);
}

bool hasClaimableAchievement() {
  return std::ranges::any_of(allTemplates::activityAchievementTemplateList->getTypes(),
                             [](int type) { return currentAchievementStep(type).state == AchievementStep::claimable; });
}
