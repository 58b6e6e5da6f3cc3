/*
 * Sends vein records to the page and checks values, prices, the red dot and the automatic run of
 * attempts. A record holds the number of lit points first and the attempts already made second;
 * openWith delivers it before it opens the page. During a run the test answers each attempt by
 * hand, and the frames between answers show whether another one follows.
 */
#include "core/words.h"
#include "data/model/red_dots.h"
#include "data/static/hero/lingmai_template.h"
#include "features/veins/install.h"
#include "protocol/hero.h"
#include "tests/support/belongings.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct VeinsTest : BelongingsTest {
  VeinsTest() : BelongingsTest({installVeins}) {}
  void openWith(LingMaiRecord vein) {
    server.send(MessageType::LINGMAI_INFO, vein);
    openPage(PanelTab::lingmai);
  }
  void startPaidRun() {
    selfInfo().moneyInfo.gold = 100;
    // With three attempts used, the next one costs 2, so the run asks for confirmation, and 100
    // gold covers it.
    openWith({0, 3, 0});
    tap("auto_btn");
    tap("nomalBtn1");
  }
  // Counting also takes the requests away, so each call sees only those sent since the call
  // before.
  int countTriesWithin(int frames) {
    app().runFrames(frames);
    return server.takeRequestCount(MessageType::LINGMAI_UPDATE);
  }
};

TEST_F(VeinsTest, UnlitPointsShowTheValuesOfTheRingBefore) {
  struct Case {
    int level;
    const char *first, *sixth, *gainLabel, *gain;
  };
  // Level -5 counts as 0. Level 13 is a full ring of eight and five points of the next: the first
  // value is already 120, while the sixth still shows 2 from the ring before. Level 5000 ends at
  // the top, where no gain is left.
  for (auto& each : {Case{-5, "0", "0", "plus_label1", "60"}, Case{8, "60", "2", "plus_label1", "60"},
                     Case{13, "120", "2", "plus_label6", "2"}, Case{5000, "7500", "250", "plus_label1", ""}}) {
    openWith({each.level, 0, 0});
    EXPECT_EQ(text("info_label1"), each.first) << each.level;
    EXPECT_EQ(text("info_label6"), each.sixth) << each.level;
    EXPECT_EQ(text(each.gainLabel), each.gain) << each.level;
  }
  EXPECT_FALSE(widget("auto_btn").touchable());
}

TEST_F(VeinsTest, ThreeAttemptsAreFreeAndThePriceRisesToTen) {
  // From the fourth attempt the price climbs by 2 each time; after nine attempts it would be 14,
  // but it stops at 10.
  for (auto [tries, price] : {std::pair{2, "0"}, {3, "2"}, {4, "4"}, {9, "10"}}) {
    openWith({0, tries, 0});
    EXPECT_EQ(text("costLabel"), price);
  }
  tap("auto_btn");
  tap("nomalBtn1");
  EXPECT_EQ(takeTip(), texts(Word::notEnoughDiamonds));
  EXPECT_EQ(countTriesWithin(40), 0);
}

TEST_F(VeinsTest, AFreeAttemptHasARedDotFromTheLevelOfItsRing) {
  constexpr int POINTS_LIT = 80;
  // Reads the level from the table, so the test checks both sides of the limit whatever its value.
  int from = allTemplates::lingmaiTemplateList->nextLayer(POINTS_LIT)->level;
  selfInfo().setLevel(from - 1);
  openWith({POINTS_LIT, 0, 0});
  app().runFrames(10);
  EXPECT_EQ(redDots().count(PopType::lingmai), 0);
  selfInfo().setLevel(from);
  app().runFrames(10);
  EXPECT_EQ(redDots().count(PopType::lingmai), 1);
  EXPECT_EQ(text("levelTextLabel"), "");
}

TEST_F(VeinsTest, AttemptsRepeatUntilAPointLights) {
  startPaidRun();
  EXPECT_EQ(countTriesWithin(1), 1);
  // The first number is still 0, so no point was lit and a further attempt has to follow.
  server.send(MessageType::LINGMAI_INFO, LingMaiRecord{0, 4, 10});
  EXPECT_EQ(countTriesWithin(35), 1);
  server.send(MessageType::LINGMAI_INFO, LingMaiRecord{1, 5, 0});
  EXPECT_EQ(countTriesWithin(70), 0);
}

TEST_F(VeinsTest, AttemptsStopWhenAnotherTabIsSelected) {
  startPaidRun();
  server.send(MessageType::LINGMAI_INFO, LingMaiRecord{0, 4, 10});
  globalManager.uiPanelContainer->setIndex(1);
  // The one request is the attempt made before the answer. A run that went on behind the other tab
  // would raise the count to 2.
  EXPECT_EQ(countTriesWithin(70), 1);
}
