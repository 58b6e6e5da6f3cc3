#pragma once
// Quests: accepting them, making progress, handing them in.
#include "protocol/tasks.h"
#include "sandbox/topic.h"

struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

namespace sandbox {

class Quests : public Topic {
 public:
  explicit Quests(World& theWorld);
  void tell(Player& player, int questId, bool accepted = false);
  // Handles TASK_ACCEPT. The class Rings gets that request first, because it handles the quests of the daily chains itself.
  void accept(Player& player, int questId);
  void handOut(Player& player, const TaskTemplateInfo& row);  // without checking whether the player may have it
  void takeBack(Player& player, int questId);                 // without a reward
  int levelAskedFor(const Hero& hero) const;                  // level that the story's next quest needs; 0 if there is none

 private:
  void loggedIn(Player& player) override;
  void did(Player& player, const Deed& deed) override;
  void count(Player& player, const Deed& deed);
  void bagChanged(Player& player) override;
  void levelled(Player& player, int before) override;
  void submit(Player& player, int questId);
  void begin(Player& player, Quest& quest, const TaskTemplateInfo& row, int mission);
  void reward(Player& player, const TaskTemplateInfo& row, const TaskMissionTemplateInfo& mission);
  // Calls `change` for each running mission with one of these conditions, and sends the quests that it has changed.
  template <class Change>
  void forEach(Player& player, std::initializer_list<int> conditions, Change change);
};

}  // namespace sandbox
