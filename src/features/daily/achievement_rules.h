#pragma once
// The player's progress in an achievement.
#include "data/static/activities/activity_template.h"

struct AchievementStep {
  enum State {
    claimable,
    open,      // not reached yet
    finished,  // the last one, and all were claimed
    unknown,   // the server judges it in a way that we do not know
  };
  const ActivityAchievementTemplateInfo* row = nullptr;  // none for a type without steps
  State state = unknown;
};

AchievementStep currentAchievementStep(int type);  // the first that was not claimed
bool isAchievementClaimed(int type, int id);
bool anyAchievementToClaim();
