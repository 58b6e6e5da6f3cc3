#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// The rewards for one task of a daily chain. The Zhenyao chain is open to every player, the Club chain to guild members. The WakeUp chain
// gives what a hero needs to awaken (see CareerType).
struct TaskRingTemplateInfo {
  static constexpr int LOOP_GIFT = 160002, GUILD_GIFT = 160003;  // template ids of the gifts for the last task of a day
  int level = 0;           // lowest of the ten player levels that the row is for; the WakeUp chain uses its first row at every level
  std::string rewardList;  // unused
  std::vector<Reward> startRewardList;  // experience and currencies

  void fields(auto& io) {
    io.int16(level);
    column::numberText(io, rewardList, "|,");
    column::rewards(io, startRewardList);
  }
  int64_t getStartReward(int64_t templateId) const {  // amount of this experience or currency
    int64_t amount = 0;
    for (auto& reward : startRewardList)
      if (reward.templateId == templateId) amount = reward.count;
    return amount;
  }
};

class TaskZhenyaoTemplateList : public TemplateList<TaskRingTemplateInfo, &TaskRingTemplateInfo::level> {};
class TaskClubTemplateList : public TemplateList<TaskRingTemplateInfo, &TaskRingTemplateInfo::level> {};
class TaskWakeUpTemplateList : public TemplateList<TaskRingTemplateInfo, &TaskRingTemplateInfo::level> {};

// The types of the spirit bead's tasks. No screen shows them.
struct TaskLingZhuTemplateInfo {
  int taskId = 0, type = 0;
  void fields(auto& io) { io.int32(taskId).byte(type); }
};
class TaskLingZhuTemplateList : public TemplateList<TaskLingZhuTemplateInfo, &TaskLingZhuTemplateInfo::taskId> {};

namespace allTemplates {
extern Table<TaskLingZhuTemplateList> taskLingZhuTemplateList;
extern Table<TaskZhenyaoTemplateList> taskZhenyaoTemplateList;
extern Table<TaskClubTemplateList> taskClubTemplateList;
extern Table<TaskWakeUpTemplateList> taskWakeUpTemplateList;
}  // namespace allTemplates
