/*
 * Joins the open tasks of all sources, in enum order, into one text.
 */
#include "core/logout_reminder.h"

LogoutReminder& logoutReminder() {
  static LogoutReminder reminder;
  return reminder;
}

std::string LogoutReminder::text(int maxTasks) const {
  std::string lines;
  for (const auto& [source, findOpenTasks] : sources_)
    for (const Task& task : findOpenTasks()) {
      // Checked before each task, so once the limit is used up even uncounted tasks are dropped.
      if (maxTasks <= 0) return lines;
      if (task.countsTowardLimit) --maxTasks;
      lines = task.addTo(lines);
    }
  return lines;
}
