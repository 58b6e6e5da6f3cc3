#pragma once
// Quests: taken, worked on, handed in.
#include "protocol/tasks.h"
#include "sandbox/topic.h"

struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

namespace sandbox {

class Quests : public Topic {
 public:
  explicit Quests(World& theWorld);
  void tell(Player& player, int questId, bool accepted = false);
  void accept(Player& player, int questId);                   // asked for by TASK_ACCEPT, which the rings answer: some quests are theirs
  void handOut(Player& player, const TaskTemplateInfo& row);  // whether or not he could have asked for it
  void takeBack(Player& player, int questId);                 // without a reward
  int levelAskedFor(const Hero& hero) const;                  // by the story's next quest; 0: it has none for him

 private:
  void loggedIn(Player& player) override;
  void did(Player& player, const Deed& deed) override;
  void count(Player& player, const Deed& deed);
  void bagChanged(Player& player) override;
  void levelled(Player& player, int before) override;
  void submit(Player& player, int questId);
  void begin(Player& player, Quest& quest, const TaskTemplateInfo& row, int mission);
  void reward(Player& player, const TaskTemplateInfo& row, const TaskMissionTemplateInfo& mission);
  // Goes through the running missions of one condition; tells what has changed.
  template <class Change>
  void forEach(Player& player, std::initializer_list<int> conditions, Change change);
};

}  // namespace sandbox
