#pragma once
// Quests: accepting them, making progress, handing them in.
#include "protocol/tasks.h"
#include "sandbox/saved_data.h"

struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

namespace sandbox {

class Quests : public Feature {
 public:
  static constexpr int DRAGON_QUEST = 36;  // after it, the white dragon sleeps
  static constexpr int LAST_STORY_QUEST = 118;

  explicit Quests(World& theWorld);
  void sendQuest(Player& player, int questId, bool isAccepted = false);
  // Handles TASK_ACCEPT. The class Rings gets that request first, because it handles the quests of the daily chains itself.
  void accept(Player& player, int questId);
  void start(Player& player, const TaskTemplateInfo& row);    // without checking whether the player may have it
  void remove(Player& player, int questId);                   // without a reward
  int nextStoryLevel(const Hero& hero) const;                 // 0 if there is none
  bool isHunting(const Player& player, int monsterId) const;  // whether a running quest asks for this monster

 private:
  // How often a hero has ever entered or won a dungeon or made a request, for those that a quest asks for: by condition, then by id.
  struct Record {
    std::map<int, std::map<int64_t, int>> counts;
    void fields(auto& io) { io(counts); }
  };

  void onWorldOpened() override;
  void onLogin(Player& player) override;
  void endKnownLesson(Player& player);
  void completeSkippedQuests(Hero& hero) const;
  void onDeed(Player& player, const Deed& deed) override;
  void onMonsterKilled(Monster& monster, Player& killer) override;
  void recordDeed(Player& player, int condition, int64_t goalId);
  void countTowardsQuests(Player& player, std::initializer_list<int> conditions, int64_t goalId);
  void onBagChanged(Player& player) override { countItems(player); }
  void countItems(Player& player);  // for quests that ask for items
  void onLevelUp(Player& player, int previousLevel) override;
  bool endsWhereItBegan(Player& player, const TaskTemplateInfo& row);
  void handInAtOnce(Player& player, const TaskTemplateInfo& row);
  void submit(Player& player, int questId);
  void sendQuestAfterPause(Player& player, int questId);
  int countByProgress(const Hero& hero, int condition, int64_t goalId);
  int countDeeds(Player& player, int condition, int64_t goalId);
  bool knowsNextLesson(Player& player, int questId);
  std::vector<int64_t> remainingGoals(Player& player, const TaskMissionTemplateInfo& mission);
  void beginMission(Player& player, Quest& quest, const TaskTemplateInfo& row, int missionIndex);
  void fitToTables(Player& player, int questId, Quest& quest);
  void reward(Player& player, const TaskTemplateInfo& row, const TaskMissionTemplateInfo& mission);
  // Calls `change` for each running mission with one of these conditions, and sends the quests that it has changed.
  template <class Change>
  void updateQuests(Player& player, std::initializer_list<int> conditions, Change change);

  std::set<std::pair<int, int64_t>> recordedGoals_;  // condition and id of what quests ask for and records_ counts
  PerHero<Record> records_{world, "questRecords"};
};

}  // namespace sandbox
