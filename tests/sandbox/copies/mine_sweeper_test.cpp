/*
 * Cuts a player off in the minefield and counts the reward letters and entries after the return,
 * with and without a cleared mine.
 */
#include "data/static/copies/copy_template.h"
#include "protocol/copies.h"
#include "protocol/mail.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/dungeon_bots.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

TEST_F(TrialServerTest, AMinefieldWaitsForAPlayerWhoWasCutOffAndThenPaysByLetter) {
  auto enter = [&] {
    anna.send(MessageType::ENTER_COPY, {CopyId::MINESWEEPER});
    anna.receiveMap();
    clock.advance(100);
  };
  // Returns how many reward letters the mailbox holds after an absence. With 0 minutes the world
  // is told to close instead, which must settle the run at once.
  auto rewardsAfter = [&](int minutes) {
    world.removePlayer(*world.player(anna.id));
    if (minutes == 0) world.callHook(&sandbox::Feature::onWorldClosing);
    passMinutes(minutes);
    anna.dropMessages();
    anna.login("anna", anna.id);
    auto letters = anna.expect(MessageType::LETTER_UPDATE).letters;
    anna.enterMap(-1);
    anna.receiveMap();
    return std::ranges::count(letters, "扫雷奖励", &LetterRecord::title);
  };
  auto entriesLeft = [&] {
    return world.feature<sandbox::Copies>().entriesLeft(*world.hero(anna.id),
                                                        *allTemplates::copyTemplateList->getTemplate(CopyId::MINESWEEPER));
  };
  int entries = entriesLeft();
  enter();
  EXPECT_EQ(rewardsAfter(1), 0);
  EXPECT_TRUE(runOf(anna));
  EXPECT_EQ(rewardsAfter(MINUTES_UNTIL_LOST), 0) << "no mine was swept";
  EXPECT_EQ(entriesLeft(), entries);
  for (int minutes : {MINUTES_UNTIL_LOST, 0}) {  // 0: the sandbox is closed before the player returns
    enter();
    auto& player = *world.player(anna.id);
    world.callHook(&sandbox::Feature::onMonsterKilled, player.zone->monsters.begin()->second, player);
    // Letters stay in the mailbox, so the count grows with the entries used: 1 after the first
    // pass, 2 after the second.
    EXPECT_EQ(rewardsAfter(minutes), entries - entriesLeft()) << minutes;
  }
}

}  // namespace
