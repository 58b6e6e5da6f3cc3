#pragma once
// Quests: taken, worked on, handed in.
#include "protocol/tasks.h"
#include "sandbox/figures.h"

struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

namespace sandbox {

class World;

class Quests {
 public:
  explicit Quests(World& world);
  void show(Player& player);
  void done(Player& player, int target);  // killed this monster, or gathered this
  void owned(Player& player);             // the bag has changed
  void levelled(Player& player);

 private:
  void accept(Player& player, int questId);
  void submit(Player& player, int questId);
  void begin(Player& player, Quest& quest, const TaskTemplateInfo& row, int mission);
  void tell(Player& player, int questId, bool accepted = false);
  void reward(Player& player, const TaskMissionTemplateInfo& mission);
  // Goes through the running missions of one condition; tells what has changed.
  template <class Change>
  void forEach(Player& player, std::initializer_list<int> conditions, Change change);
  World& world_;
};

}  // namespace sandbox
