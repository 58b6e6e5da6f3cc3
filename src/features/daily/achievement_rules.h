#pragma once
// The player's progress in an achievement.
#include "data/static/activities/activity_template.h"

struct AchievementStep {
  enum State {
    claimable,
    open,      // not reached yet
    finished,  // the last step, with all steps claimed
    unknown,   // the client does not know how the progress is compared with the condition
  };
  const ActivityAchievementTemplateInfo* row = nullptr;  // nullptr for a type without steps
  State state = unknown;
};

AchievementStep currentAchievementStep(int type);  // the first step that was not claimed yet
bool isAchievementClaimed(const ActivityAchievementTemplateInfo& step);
bool hasClaimableAchievement();
