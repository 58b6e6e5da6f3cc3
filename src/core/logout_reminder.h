#pragma once
// Tasks that the player has not done yet today. Features add their entries; the first few are shown as a reminder on log-out.
//
//   logoutReminder().add(LogoutReminder::materialCopy, [] { ... return tasks; });
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/texts.h"

class LogoutReminder {
 public:
  enum Source {  // in the order in which they are listed
    openQuests = 1,
    newQuests,
    materialCopy,
    demonCopies,
    arena,
    secondArena,
    vipBoss,
    expedition,
    purgatory,
    treasureHunt,
    defenceCopy,
    guildBoss,
  };
  struct Task {
    std::function<std::string(const std::string& earlierLines)> addTo;  // returns the earlier lines together with that of this task
    bool countsTowardLimit = true;
  };
  // A task with a text that takes the earlier lines as its first value.
  template <class... Values>
  static Task task(const char* key, const Values&... values) {
    return {[=](const std::string& earlierLines) { return texts(key, earlierLines, values...); }};
  }
  using FindOpenTasks = std::function<std::vector<Task>()>;

  void add(Source source, FindOpenTasks findOpenTasks) { sources_[source] = std::move(findOpenTasks); }
  void clear() { sources_.clear(); }         // called when the Game is destroyed
  std::string text(int maxTasks = 4) const;  // empty if nothing is left to do

 private:
  std::map<Source, FindOpenTasks> sources_;
};
LogoutReminder& logoutReminder();
