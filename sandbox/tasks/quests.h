#pragma once
// Quests: accepting them, making progress, handing them in.
#include "protocol/tasks.h"
#include "sandbox/feature.h"

struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

namespace sandbox {

class Quests : public Feature {
 public:
  explicit Quests(World& theWorld);
  void sendQuest(Player& player, int questId, bool isAccepted = false);
  // Handles TASK_ACCEPT. The class Rings gets that request first, because it handles the quests of the daily chains itself.
  void accept(Player& player, int questId);
  void start(Player& player, const TaskTemplateInfo& row);  // without checking whether the player may have it
  void remove(Player& player, int questId);                 // without a reward
  int nextStoryLevel(const Hero& hero) const;               // 0 if there is none

 private:
  void onLogin(Player& player) override;
  void onDeed(Player& player, const Deed& deed) override;
  void countDeed(Player& player, const Deed& deed);
  void onBagChanged(Player& player) override;
  void onLevelUp(Player& player, int before) override;
  void submit(Player& player, int questId);
  void beginMission(Player& player, Quest& quest, const TaskTemplateInfo& row, int mission);
  void reward(Player& player, const TaskTemplateInfo& row, const TaskMissionTemplateInfo& mission);
  // Calls `change` for each running mission with one of these conditions, and sends the quests that it has changed.
  template <class Change>
  void updateQuests(Player& player, std::initializer_list<int> conditions, Change change);
};

}  // namespace sandbox
