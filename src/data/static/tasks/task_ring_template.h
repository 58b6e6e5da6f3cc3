#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// What one task of a daily chain brings: of the loop, of the guild, and of the awakening.
struct TaskRingTemplateInfo {
  static constexpr int LOOP_GIFT = 160002, GUILD_GIFT = 160003;  // for the last ring of a day
  int level = 0;                                                 // a row holds for ten levels of the player
  std::vector<std::vector<int64_t>> rewardList;                  // {goods id, count, bound}
  std::vector<std::vector<int64_t>> startRewardList;             // {exp or a currency as goods id, amount}

  void fields(auto& io) {
    io.int16(level);
    column::numberLists(io, rewardList);
    column::numberLists(io, startRewardList);
  }
  int64_t getStartReward(int64_t goodsId) const {  // how much of it
    int64_t amount = 0;
    for (auto& reward : startRewardList)
      if (numberAt(reward, 0) == goodsId) amount = numberAt(reward, 1);
    return amount;
  }
};

class TaskZhenyaoTemplateList : public TemplateList<TaskRingTemplateInfo, &TaskRingTemplateInfo::level> {};
class TaskClubTemplateList : public TemplateList<TaskRingTemplateInfo, &TaskRingTemplateInfo::level> {};
class TaskWakeUpTemplateList : public TemplateList<TaskRingTemplateInfo, &TaskRingTemplateInfo::level> {};

// The tasks of the spirit bead, which no screen tells apart.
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
