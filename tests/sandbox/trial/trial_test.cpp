/*
 * Logs in one new hero on the trial server and checks level, gold, finished quests and free bag
 * space.
 */
#include "data/static/table/table_loader.h"
#include "tests/sandbox/fake_client.h"

namespace {

TEST(GameTables, AHeroOfTheTrialServerBeginsRichAndAtAHighLevel) {
  // The sandbox works with these tables, so they come first, and a failed load ends the test here.
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  auto login = FakeClient(clock, sandbox::TRIAL_SERVER).enter("anna", "安娜");
  ASSERT_TRUE(login);
  EXPECT_GE(login->self.detail.figure.level, 60);
  EXPECT_GT(login->self.money.gold, 10000);
  auto& hero = *game.world.hero(login->userId);
  constexpr int FIRST_QUEST = 1, LAST_QUEST = 118, CHILD_QUEST = 98;
  for (int quest : {FIRST_QUEST, LAST_QUEST, CHILD_QUEST}) EXPECT_TRUE(hero.quests[quest].finishedAtSeconds) << quest;
  EXPECT_LT(std::ssize(hero.items), hero.bagSize) << "the materials of all features have to leave room in the bag";
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

}  // namespace
