/*
 * Checks the boss windows and the damage board, from the server's messages to the labels and back
 * to the requests that a tap sends. FakeWorld supplies the hero, the maps and the server, and
 * BossesTest gives that server a short name. Which map the hero is on matters: damage reports
 * count only on a boss map, and entering a new map clears them. The rules for percentages and
 * missions are tested without any window.
 */
#include "core/events/global.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/world_boss_template.h"
#include "features/bosses/boss_boards.h"
#include "features/bosses/boss_models.h"
#include "features/bosses/install.h"
#include "features/bosses/world_boss_vip_info.h"
#include "protocol/copies.h"
#include "tests/hud/fake_world.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct BossesTest : ScreenTest {
  static constexpr int WOLF = 11401, ELITE = 11411, NOW = 1700000000;
  FakeWorld world{60};
  FakeServer& server = world.server;
  BossesTest() : ScreenTest({installNet, installWorld, installHud, installBosses}) {}
};

TEST(BossRules, DamageSharesAreRoundedDownAndTheHerosLevelSelectsTheMission) {
  // The arguments are part, whole and number of decimals. 12349 of 100000 is 12.349%, cut to 12.34
  // and not rounded up; zeros at the end are dropped, so a half reads 50%. A whole of 0 gives 0%
  // instead of a division by zero.
  EXPECT_EQ(percentageText(12349, 100000, 2), "12.34%");
  EXPECT_EQ(percentageText(5000, 10000, 2), "50%");
  EXPECT_EQ(percentageText(5, 10000, 2), "0.05%");
  EXPECT_EQ(percentageText(4567, 10000, 1), "45.6%");
  EXPECT_EQ(percentageText(1, 0, 2), "0%");
  // The pairs 64 and 65, and 94 and 95, stand on both sides of a border. Level 200 shows that
  // mission 5 is the last.
  for (auto [level, number] : {std::pair{50, 1}, {64, 1}, {65, 2}, {94, 4}, {95, 5}, {200, 5}})
    EXPECT_EQ(vipBossMissionNumber(level), number);
}

TEST_F(BossesTest, EachKindKeepsItsOwnList) {
  // The 90 seconds beyond 25 hours show as one full minute. The second message lists no elite
  // boss, and must not remove this one.
  server.send(MessageType::BOSS_UPDATE, {{{ELITE, NOW + 25 * 3600 + 90}}});
  // The wolf comes second in the message but gets the first card, ahead of the boss without a row.
  // The time 1 is long past, so it has respawned.
  server.send(MessageType::BOSS_UPDATE, {{{404404, 1}, {WOLF, 1}}});
  openPage(PanelTab::worldBoss);
  EXPECT_EQ(text("card1/stateLabel"), "已刷新");
  EXPECT_EQ(text("card2/levelLabel"), "？");  // this boss has no row in the table
  tap("card2/board");
  EXPECT_FALSE(has("accept_btn_Copy0"));
  openPage(PanelTab::jingYingBoss);
  EXPECT_EQ(text("card1/stateLabel"), "25小时01分后刷新");
}

TEST_F(BossesTest, ANewMapShowsNoDamageOfTheOldOne) {
  BossHartInfo report{1000, "青禾", 1, {{8, 100, "白露", 1}, {9, 255, "南风", 1}}};
  // The hero is not on a boss map yet, so the report is thrown away. The same report counts after
  // the map has been entered.
  server.send(MessageType::BOSS_HART_INFO, report);
  EXPECT_TRUE(models::sceneWorldBossInfo->worldHeartList.empty());
  world.enterMap(2101);
  server.send(MessageType::BOSS_HART_INFO, report);
  runSeconds(2);
  // The player with 255 damage stands first although the message names them second. 255 of the
  // boss's 1000 is 25.5%.
  EXPECT_EQ(text("name_label1"), "南风");
  EXPECT_EQ(text("fight_label1"), "25.5%");
  EXPECT_EQ(text("last_label"), "青禾");
  world.enterMap(2102);
  runSeconds(2);
  EXPECT_EQ(text("name_label1"), "");
  EXPECT_EQ(text("last_label"), "无");
}

TEST_F(BossesTest, ANewFightBeginsWithoutDamage) {
  world.enterMap(2101);
  server.send(MessageType::BOSS_HART_INFO, {1000, "青禾", 1, {{8, 100, "白露", 1}, {9, 255, "南风", 1}}});
  runSeconds(2);
  EXPECT_EQ(text("name_label1"), "南风");
  EXPECT_EQ(text("fight_label2"), "10%");
  // All damage falls back to 0 when the boss starts afresh. The board has to take over the smaller
  // values and not keep the highest ones it has seen.
  server.send(MessageType::BOSS_HART_INFO, {1000, "青禾", 1, {{8, 0, "白露", 1}, {9, 0, "南风", 1}}});
  runSeconds(2);
  EXPECT_EQ(text("fight_label1"), "0%");
  EXPECT_EQ(text("fight_label2"), "0%");

  world.enterMap(2201);
  server.send(MessageType::BOSS_ELITE_HART_INFO, {1000, {{FakeWorld::SELF, 100, "沈听澜", 1}}});
  runSeconds(2);
  EXPECT_EQ(text("ownRow/name_label"), "沈听澜");
  server.send(MessageType::BOSS_ELITE_HART_INFO, {1000, {{FakeWorld::SELF, 0, "沈听澜", 1}}});
  runSeconds(2);
  EXPECT_EQ(text("ownRow/attack_label"), "0");
}

TEST_F(BossesTest, GoingToABossOnTheSameMapClosesTheWindow) {
  server.send(MessageType::BOSS_UPDATE, {{{WOLF, 1}}});
  // The wolf lives on map 2101. The round on 2102 comes first and leaves the window open; the
  // round on 2101 has to close it.
  for (int map : {2102, 2101}) {
    world.enterMap(map);
    runSeconds(2);
    openPage(PanelTab::worldBoss);
    tap("card1/board");
    tap("accept_btn_Copy0");
    EXPECT_EQ(layers().hasPage(), map == 2102) << "on the way to another map, the window stays until the map changes";
  }
}

TEST_F(BossesTest, FightingAVipBossCostsGoldUntilItHasRespawned) {
  openPage(PanelTab::worldBossVip);
  // The values are seconds until the boss respawns, and each started 240 seconds cost one gold: 2
  // seconds cost 1, and 128 * 240 + 1 cost 129. The third boss is not in the list, so its card
  // stays empty.
  server.send(MessageType::COPY_WORLDBOSSVIP, {{{CopyId::BOSSVIP1, 2}, {CopyId::BOSSVIP2, 128 * 240 + 1}}});
  EXPECT_TRUE(widget("card3").children().empty());
  EXPECT_EQ(text("card1/costLabel"), "1");
  EXPECT_EQ(text("card2/costLabel"), "129");
  // Setting the clock must not shift the waiting time, which would happen if it were kept as a
  // moment on the old clock.
  models::systemDateInfo->syncSystemDate(NOW);  // the server's time may arrive after the list of bosses
  EXPECT_EQ(models::worldBossVipInfo->getSecondsLeft(CopyId::BOSSVIP2), 128 * 240 + 1);
  tap("card2/startBtn");  // the player has one gold too little
  ASSERT_TRUE(app().runUntil([] { return models::worldBossVipInfo->getSecondsLeft(CopyId::BOSSVIP1) == 0; }));
  EXPECT_EQ(server.takeRequestCount(MessageType::ENTER_COPY), 0);
  // The boss has respawned, so a single tap is enough and no question about gold comes in between.
  tap("card1/startBtn");
  EXPECT_EQ(server.takeRequestCount(MessageType::ENTER_COPY), 1);
}

TEST_F(BossesTest, TheQuestionAboutAVipBossStaysOpenAtAFullHour) {
  selfInfo().moneyInfo.gold = 100;
  openPage(PanelTab::worldBossVip);
  server.send(MessageType::COPY_WORLDBOSSVIP, {{{CopyId::BOSSVIP1, 900}}});
  tap("card1/startBtn");
  // The full hour arrives while the question is open. If it rebuilt the window and closed the
  // question, the next tap would find no button.
  bus().dispatch(GlobalEventType::global_systemHour);
  tap("nomalBtn1");
  EXPECT_EQ(server.takeRequestCount(MessageType::ENTER_COPY), 1);
}
