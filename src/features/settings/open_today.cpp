#include "features/settings/open_today.h"

#include "core/texts.h"
#include "core/unfinished.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"

namespace {

using Lines = std::vector<Unfinished::Line>;

// The reminder of a task, with its progress, such as 3/8. Tasks in progress that have no such numbers are listed in addition to the limited
// number of reminders.
Unfinished::Line takenTask(const TaskItemInfo& task, const TaskTemplateInfo& info) {
  std::string label = "[" + getTaskTypeString(info) + "]" + info.title;
  bool first = info.taskType == TaskStaticInfo::chief;
  if (task.state == TaskStaticInfo::finishNotSubmit) return {texts("SignOutTipsView.text11", label), first};
  if (task.state != TaskStaticInfo::acceptNotFinish) return {texts("SignOutTipsView.text12", label), first};
  auto* mission = task.getCurrentMission();
  if (!mission || !TaskStaticInfo::getShowRequireCount(mission->condition)) return {label + "\n", first, false};
  int64_t needed = mission->required();
  return {filled("%s(%s/%s)\n", label, needed - numberAt(task.getNeedCounts(), 0), needed), first};
}

Lines takenTasks() {
  Lines lines;
  auto [canSubmit, cantSubmit] = models::taskItemList->getTaskNotSubmit();
  for (auto* tasks : {&canSubmit, &cantSubmit})
    for (auto& task : *tasks)
      if (auto* info = task->getTemplate()) lines.push_back(takenTask(*task, *info));
  return lines;
}

Lines newTasks() {
  Lines lines;
  for (auto* task : models::taskItemList->getCanAcceptList()) {
    bool first = task->taskType == TaskStaticInfo::chief;
    if (task->minLv <= selfInfo().level)
      lines.push_back({texts(first ? "SignOutTipsView.text13" : "SignOutTipsView.text14", getTaskTypeString(*task), task->title), first});
  }
  return lines;
}

// The reminder of the attempts that are left today in a dungeon; empty if none are left or the player's level is too low.
Lines tries(int fromLevel, const char* key, int left, int all) {
  if (selfInfo().level < fromLevel || left <= 0) return {};
  return {{texts(key, all - left, all)}};
}

Lines entries(int fromLevel, const char* key, int copyId) {
  if (!allTemplates::copyTemplateList->getTemplate(copyId)) return {};  // the tables of some servers lack this dungeon
  int left = models::copyInfo->getCopyLeftCount(copyId);
  return tries(fromLevel, key, left, left + models::copyInfo->getCopyCount(copyId));
}

Lines demonCopies() {
  int open = 0, left = 0;
  for (auto* copy : allTemplates::copyTemplateList->getXMCopy()) {
    if (copy->minLevel > selfInfo().level) continue;
    ++open;
    left += models::copyInfo->getTodayMaxMission(copy->copyId) <= 1;
  }
  return tries(NewModuleLevelConfig::xiangmoLevel, "SignOutTipsView.text2", left, open);
}

// The reminder of the resets that are left for the expedition or the purgatory tower.
Lines restarts(int fromLevel, const char* key, int copyId, int all) {
  return tries(fromLevel, key, models::copyInfo->getCopyInfo(copyId).restNum, all);
}

// A reminder that is shown as long as the feature has a red dot.
Lines whileDotted(int popType, const char* key) { return redDots().count(popType) > 0 ? Lines{{texts(key)}} : Lines{}; }

}  // namespace

void remindOfTasksAndCopies() {
  using namespace NewModuleLevelConfig;
  auto& all = unfinished();
  all.add(Unfinished::openQuests, takenTasks);
  all.add(Unfinished::newQuests, newTasks);
  all.add(Unfinished::materialCopy, [] { return entries(materialLevel, "SignOutTipsView.text1", CopyId::MATERIAL); });
  all.add(Unfinished::demonCopies, demonCopies);
  all.add(Unfinished::vipBoss, [] { return whileDotted(PopType::boss, "SignOutTipsView.text5"); });
  all.add(Unfinished::expedition, [] {
    constexpr int MORE_FROM_VIP = 6;
    return restarts(expeditionLevel, "SignOutTipsView.text6", CopyId::EXPEDITION, selfInfo().vipLevel >= MORE_FROM_VIP ? 2 : 1);
  });
  all.add(Unfinished::purgatory, [] { return restarts(lianyuLevel, "SignOutTipsView.text7", CopyId::LIANYU, 1); });
  all.add(Unfinished::treasureHunt, [] { return whileDotted(PopType::findTreasure, "SignOutTipsView.text8"); });
  all.add(Unfinished::defenceCopy, [] { return entries(defenedLevel, "SignOutTipsView.text9", CopyId::DEFENED); });
}
