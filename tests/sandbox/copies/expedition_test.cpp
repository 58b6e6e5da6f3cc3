/*
 * Checks two things about the expedition: its boss gives a warning before a strong hero can win,
 * and entering it directly fulfils the quest that asks for it.
 */
#include "data/static/copies/copy_id.h"
#include "data/static/tasks/task_template.h"
#include "sandbox/copies/copies.h"
#include "sandbox/tasks/quests.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/strike.h"

namespace {

// Strong heroes would otherwise win before the boss has done anything.
TEST_F(GameTablesTest, ABossOfTheExpeditionWarnsBeforeAStrongHeroHasWon) {
  player.level = 50;
  ASSERT_TRUE(game.world.feature<sandbox::Copies>().enter(player, CopyId::EXPEDITION));
  ASSERT_TRUE(anna.receiveMap());
  auto& boss = player.zone->monsters.begin()->second;
  // Half of the health is gone at once, as if a strong hero had struck.
  boss.hp /= 2;
  strikeUntilHurt(game.world.fight, player, boss, 1);
  // The waits add up, so the warning must come between 0.5 and 1.5 seconds after the blow.
  EXPECT_FALSE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 500)) << "the client may not show the boss yet";
  EXPECT_TRUE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 1000));
}

TEST_F(TrialServerTest, AnExpeditionEnteredWithoutTheTutorialCountsForItsQuest) {
  constexpr int LESSON = 43;
  auto& player = *world.player(anna.id);
  // The quest must be running before the hero enters, because the entry itself is what counts for
  // it.
  world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(LESSON));
  ASSERT_TRUE(world.feature<sandbox::Copies>().enter(player, CopyId::EXPEDITION));
  EXPECT_TRUE(player.hero.quests[LESSON].remaining.empty());
}

}  // namespace
