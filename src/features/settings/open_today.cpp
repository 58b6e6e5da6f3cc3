/*
 * Supplies the reminders of what the player can still do today, for display at sign-out.
 * addSignOutReminders() registers one function for each topic; each function reads the models when
 * it is called and returns its lines, or none if the topic has nothing to report. A line is not
 * plain text but a task with a function that places it among the lines before it, which lets main
 * quests move to the front.
 */
#include "features/settings/open_today.h"

#include "core/logout_reminder.h"
#include "core/texts.h"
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

using Lines = std::vector<LogoutReminder::Task>;

// Whether the progress of a task is shown, such as 3/8. Tasks in progress without such numbers are listed in addition to the limited number
// of reminders.
bool showsProgress(const TaskItemInfo& task) {
  // A task may have no current mission, in which case it has no progress to show.
  auto* mission = task.getCurrentMission();
  return mission && TaskStaticInfo::getShowRequireCount(mission->condition);
}

std::string openTaskLine(const TaskItemInfo& task, const TaskTemplateInfo& info) {
  std::string label = "[" + getTaskTypeString(info) + "]" + info.title;
  // There are three cases: finished but not handed in, any other state except in progress, and in
  // progress. Only the last can carry numbers.
  if (task.state == TaskStaticInfo::finishNotSubmit) return texts("SignOutTipsView.text11", label);
  if (task.state != TaskStaticInfo::acceptNotFinish) return texts("SignOutTipsView.text12", label);
  if (!showsProgress(task)) return label + "\n";
  // The mission is not null here, because showsProgress() has checked it above.
  int64_t needed = task.getCurrentMission()->requiredCount();
  // getNeedCounts() tells what is still missing, so the progress is the difference: with 8
  // required and 5 missing, the line shows 3/8.
  return formatText("%s(%s/%s)\n", label, needed - numberAt(task.getNeedCounts(), 0), needed);
}

// Main quests are listed before all other tasks.
LogoutReminder::Task openTask(const TaskItemInfo& task, const TaskTemplateInfo& info) {
  // The line is built now and stored in the lambda, so the task itself is not needed when the
  // lines are joined later. If the earlier lines are "b", a main quest "a" gives "ab" and another
  // task "a" gives "ba".
  auto addTo = [line = openTaskLine(task, info), isMainQuest = info.taskType == TaskStaticInfo::chief](const std::string& earlierLines) {
    return isMainQuest ? line + earlierLines : earlierLines + line;
  };
  // The flag is false only for tasks in progress without numbers, which therefore do not use up
  // the limited number of reminders.
  return {addTo, task.state != TaskStaticInfo::acceptNotFinish || showsProgress(task)};
}

Lines openTaskLines() {
  Lines lines;
  auto [canSubmit, cantSubmit] = models::taskItemList->getTaskNotSubmit();
  // Tasks that can be handed in come first. Those without a template are left out, as their title
  // and type would be unknown.
  for (auto* tasks : {&canSubmit, &cantSubmit})
    for (auto& task : *tasks)
      if (auto* info = task->getTemplate()) lines.push_back(openTask(*task, *info));
  return lines;
}

LogoutReminder::Task newTask(const TaskTemplateInfo& info) {
  std::string type = getTaskTypeString(info);
  if (info.taskType != TaskStaticInfo::chief) return LogoutReminder::task("SignOutTipsView.text14", type, info.title);
  // For a main quest the earlier lines are an argument of the text itself, so the text decides
  // where they stand. The strings are copied into the lambda because it runs after this function
  // has returned.
  return {[type, title = info.title](auto& earlierLines) { return texts("SignOutTipsView.text13", type, title, earlierLines); }};
}

Lines newTaskLines() {
  Lines lines;
  // Tasks above the player's level are skipped even if they are in the list of acceptable ones.
  for (auto* task : models::taskItemList->getCanAcceptList())
    if (task->minLv <= selfInfo().level) lines.push_back(newTask(*task));
  return lines;
}

// The reminder of the attempts that are left today in a dungeon; empty if none are left or the player's level is too low.
Lines attemptsLeftLine(int minLevel, const char* key, int attemptsLeft, int maxAttempts) {
  if (selfInfo().level < minLevel || attemptsLeft <= 0) return {};
  // The text receives the attempts used, not those left: with 1 of 3 left it gets 2 and 3.
  return {LogoutReminder::task(key, maxAttempts - attemptsLeft, maxAttempts)};
}

Lines copyEntriesLine(int minLevel, const char* key, int copyId) {
  if (!allTemplates::copyTemplateList->getTemplate(copyId)) return {};  // the tables of some servers lack this dungeon
  int attemptsLeft = models::copyInfo->getCopyLeftCount(copyId);
  // The maximum is the sum of attempts left and attempts made. With 2 left and 1 made it is 3, and
  // the reminder shows 1 of 3.
  return attemptsLeftLine(minLevel, key, attemptsLeft, attemptsLeft + models::copyInfo->getCopyCount(copyId));
}

Lines demonCopiesLine() {
  int unlockedCount = 0, attemptsLeft = 0;
  for (auto* copy : allTemplates::copyTemplateList->getXMCopy()) {
    if (copy->minLevel > selfInfo().level) continue;
    ++unlockedCount;
    // Each unlocked dungeon counts as one attempt, which is left as long as today's highest
    // mission is at most 1. With 5 unlocked and 2 of them still at 1 or below, the reminder shows
    // 3 of 5.
    if (models::copyInfo->getTodayMaxMission(copy->copyId) <= 1) ++attemptsLeft;
  }
  return attemptsLeftLine(NewModuleLevelConfig::xiangmoLevel, "SignOutTipsView.text2", attemptsLeft, unlockedCount);
}

// The reminder of the resets that are left for the expedition or the purgatory tower.
Lines copyResetsLine(int minLevel, const char* key, int copyId, int maxResets) {
  // restNum is the number of resets left, while the maximum has to come from the caller.
  return attemptsLeftLine(minLevel, key, models::copyInfo->getCopyInfo(copyId).restNum, maxResets);
}

// A reminder that is shown as long as the feature has a red dot.
Lines lineWhileRedDot(PopType::Type popType, const char* key) {
  return redDots().count(popType) > 0 ? Lines{LogoutReminder::task(key)} : Lines{};
}

}  // namespace

void addSignOutReminders() {
  using namespace NewModuleLevelConfig;
  // The functions are only registered here. Levels, attempts and red dots are read when a reminder
  // is requested, so they reflect the player's state at that moment.
  auto& reminder = logoutReminder();
  reminder.add(LogoutReminder::openQuests, openTaskLines);
  reminder.add(LogoutReminder::newQuests, newTaskLines);
  reminder.add(LogoutReminder::materialCopy, [] { return copyEntriesLine(materialLevel, "SignOutTipsView.text1", CopyId::MATERIAL); });
  reminder.add(LogoutReminder::demonCopies, demonCopiesLine);
  reminder.add(LogoutReminder::vipBoss, [] { return lineWhileRedDot(PopType::boss, "SignOutTipsView.text5"); });
  reminder.add(LogoutReminder::expedition, [] {
    // The maximum depends on the VIP level, so it is worked out inside the lambda and follows a
    // level gained during the session.
    return copyResetsLine(expeditionLevel, "SignOutTipsView.text6", CopyId::EXPEDITION, ExpeditionRules::resetsPerDay(selfInfo().vipLevel));
  });
  reminder.add(LogoutReminder::purgatory, [] { return copyResetsLine(lianyuLevel, "SignOutTipsView.text7", CopyId::LIANYU, 1); });
  reminder.add(LogoutReminder::treasureHunt, [] { return lineWhileRedDot(PopType::findTreasure, "SignOutTipsView.text8"); });
  reminder.add(LogoutReminder::defenceCopy, [] { return copyEntriesLine(defenedLevel, "SignOutTipsView.text9", CopyId::DEFENED); });
}
