#pragma once
// Tasks that the player has not done yet today. Features add their entries; the first few are shown as a reminder on log-out.
//
//   logoutReminder().add(LogoutReminder::materialCopy, [] { ... return tasks; });
#include <functional>
#include <map>
#include <string>
#include <vector>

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
    std::string line;          // including the line break
    bool isMainQuest = false;  // listed before all tasks that were added earlier
    bool countsTowardLimit = true;
  };
  using FindOpenTasks = std::function<std::vector<Task>()>;

  void add(Source source, FindOpenTasks findOpenTasks) { sources_[source] = std::move(findOpenTasks); }
  void clear() { sources_.clear(); }         // called when the Game is destroyed
  std::string text(int maxTasks = 4) const;  // empty if nothing is left to do

 private:
  std::map<Source, FindOpenTasks> sources_;
};
LogoutReminder& logoutReminder();
