/*
 * Checks how counted activities earn points, how points open a chest, and how a chest left closed
 * comes by mail. Each test puts a single activity into the table, so that the effect of one count
 * is known, and then counts it directly or through the hook for a killed monster.
 */
#include "sandbox/daily/activities.h"

#include "data/static/activities/activity_template.h"
#include "data/static/copies/world_boss_template.h"
#include "protocol/daily.h"
#include "protocol/mail.h"
#include "sandbox/bag/purse.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldHeroTest, AnActivityChestOpensOnceAndOnlyWithEnoughPoints) {
  // Done twice, the activity is worth the 20 points that the chest asks for; after the first time,
  // `open` still gains 0.
  fill(*allTemplates::activityTemplateList, {{.templateId = 1, .count = 2, .activity = 20}});
  auto open = [&] { return gainBy(MessageType::BRISK_AWARD_ACCEPT, BriskAwardRequest{20}, CategoryType::copperItem); };
  world.feature<sandbox::Activities>().countActivity(player, 1);
  EXPECT_EQ(open(), 0);
  world.feature<sandbox::Activities>().countActivity(player, 1);
  EXPECT_GT(open(), 0);
  EXPECT_EQ(open(), 0);
}

TEST_F(SmallWorldHeroTest, ABossThatATeamMateKillsCountsOnce) {
  constexpr int KILLS = 8;
  fill(*allTemplates::worldBossTemplateList, {{.monsterId = HARE}});
  fill(*allTemplates::activityTemplateList, {{.templateId = KILLS, .count = 5}});
  FakePlayer bella{clock, "bella", "贝拉"};
  for (auto* one : {&anna, &bella}) {
    one->send(MessageType::USER_FLY, {MEADOW, 600, 600});
    ASSERT_TRUE(one->receiveMap());
  }
  world.feature<sandbox::Teams>().unite(anna.id, bella.id);
  bella.dropMessages();
  // The hook names only anna as the killer, so bella's count must come through the team: 5 - 1 = 4
  // times left. A second message would mean a double count.
  world.callHook(&sandbox::Feature::onMonsterKilled, player.zone->monsters.begin()->second, player);
  EXPECT_EQ(bella.expect(MessageType::BRISK_INFO).activities.at(0).timesLeft, 4);
  EXPECT_FALSE(bella.receive(MessageType::BRISK_INFO));
}

TEST_F(SmallWorldHeroTest, AnEarnedChestThatWasNotOpenedIsMailedOnTheNextDay) {
  fill(*allTemplates::activityTemplateList, {{.templateId = 1, .count = 1, .activity = 40}});
  world.feature<sandbox::Activities>().countActivity(player, 1);
  // Takes the chest for 20 points although 40 are earned, which leaves something for the mail.
  anna.send(MessageType::BRISK_AWARD_ACCEPT, BriskAwardRequest{20});
  clock.advance(100);
  for (int day = 0; day < 2; ++day) {
    anna.dropMessages();
    // The second midnight follows a day without points, so a further letter would be a repeated
    // one.
    clock.ms = secondsSince1970(world.endOfToday()) * 1000;
    clock.advance(3000);  // the new day begins
    EXPECT_EQ(anna.receive(MessageType::LETTER_UPDATE).has_value(), day == 0);
  }
}

}  // namespace
