#include "protocol/system.h"
#include "tour/tour.h"

namespace tour {

constexpr int DRUGGIST = 100102, PEACH_WOOD = 2002;

LEG(first_quests, .server = Start::first, .career = 5) {
  tap("taskItem/bg");  // the tracker leads to who has a task
  station("mayor", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  station("woodcutter_behind_the_gate", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  tap("guideNpcTalk/jumpBtn");
  station("another_task", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  UNTIL(spoken(MessageType::TARGET_ATTACK));
  station("fight");
  station("fight_won", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  EXPECT(level() > 1);
}

LEG(town_and_field) {
  Guest ming("小明");
  visit(DRUGGIST);
  station("druggist", row("list_view", 0));
  closeAll();
  tapPlayer(ming.id);
  station("another_player", named("targetIcon") / "小明");

  jumpTo(20, 30);
  EXPECT_EQ(read("mapBtn/timeLabel"), "20:30");
  midnight();
  EXPECT(sees("小明"));

  open("mapBtn/mapBtn");
  station("world_map", "worldMap");
  travel(PEACH_WOOD);
  walkTo({820, 660});
  tapMonster();
  auto before = purse();
  fightUntil([&] { return purse().copper > before.copper; });
  station("loot");
  before = purse();
  relogin();
  EXPECT(purse().copper >= before.copper);
  EXPECT_EQ(mapId(), PEACH_WOOD);
}

}  // namespace tour
