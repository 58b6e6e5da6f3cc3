#include "data/model/tasks/task_item_list.h"
#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace tour {

constexpr int ZOMBIE_KING = 16;  // the last task of the first three fields; the later ones are made alike

// One tap on the tracker leads to who gives the task; from there on the hero finds his way by himself.
static void followTracker(int quest) {
  pass(1.5);  // the tracker is built anew
  if (!sees("npcPanel")) tap("taskItem/bg");
  for (int seconds = 0; seconds < 120 && !models::taskItemList->isComplete(quest); ++seconds) {
    EXPECT(server().world.player(heroId())->alive());
    if (!tapIfThere("npcTaskPanel/btn") && sees("npcPanel/list_view")) tap(row("npcPanel/list_view", 0));
    pass(1);
  }
  EXPECT(models::taskItemList->isComplete(quest));
}

LEG(main_quests, .server = Start::first, .career = 1) {
  for (int quest = 1; quest <= ZOMBIE_KING; ++quest) followTracker(quest);
  pass(2);
  station("next_task", "taskItem");
}

}  // namespace tour
