/*
 * Opens the window of the stage award for a wing, once to claim and once as a preview, and checks
 * what it shows, which buttons work and what is sent. Both modes use the same small tables, in
 * which just one award fits both the stage and the day. The window is held in a slot that outlives
 * the single test, so each test leaves it closed.
 */
#include "features/companions/stage_return_panel.h"

#include "data/model/system_date_info.h"
#include "data/static/activities/open_template.h"
#include "data/static/companions/companion_template.h"
#include "protocol/activities.h"
#include "tests/support/fake_server.h"
#include "tests/support/items.h"
#include "tests/support/models.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/panel_slot.h"

namespace {

constexpr auto WING = CompanionKind::wing;
constexpr int WING_AWARD = 5;

void fillTables() {
  models::systemDateInfo->syncSystemDate(10 * 86400);  // the server's eleventh day
  // Loading comes first, so that the small tables below replace the loaded rows.
  loadTables();
  CompanionTemplateInfo wing;
  wing.templateId = 4;
  wing.showPath = "36";
  fill(*allTemplates::wingTemplateList, {wing});
  OpenTemplateInfo award;
  award.type = WING_AWARD;
  award.showType = OpenTemplateInfo::STAGE_AWARD_SHOW_TYPE;
  award.finish = 30;
  award.finishData = ServerTime{INT32_MAX};
  award.itemList = {{POTION, 5}, {POTION + 1, 2}, {POTION + 2, 1}, {POTION, 9}, {POTION, 9}};
  std::vector<OpenTemplateInfo> awards;
  // Award 7 is for another stage and 8 has not begun, so stage 4 must lead to 9.
  for (auto [id, stage, from] : {std::tuple{7, "3", 0}, std::tuple{8, "4", 20}, std::tuple{9, "4", 0}}) {
    award.id = id;
    award.conditionList = stage;
    award.begin = from;  // award 8 begins on a later day
    awards.push_back(award);
  }
  fill(*allTemplates::openTemplateList, awards);
}

PanelSlot<StageReturnPanel> panel;

}  // namespace

struct StageReturnPanelTest : ScreenTest {
  StageReturnPanelTest() { fillTables(); }
};

TEST_F(StageReturnPanelTest, ClaimsTheAwardOfThisStage) {
  FakeServer server;
  panel.open(WING, 4, StageReturnPanel::CanGet);
  // Three stages make one rank: stage 3 is the third of rank one, and stage 4 the first of rank
  // two.
  EXPECT_EQ(text("txtFromLabel"), "一阶");
  EXPECT_EQ(widget("txtFromImg").picture(), "number/ui_num3.png");
  EXPECT_EQ(text("txtToLabel"), "二阶");
  EXPECT_EQ(widget("txtToImg").picture(), "number/ui_num1.png");
  EXPECT_FALSE(widget("btnUp").enabled());
  EXPECT_FALSE(widget("btnClose").enabled());
  tap("checkBox");
  finger.pressKey("escape");  // presses the only button
  EXPECT_EQ(server.takeRequest(MessageType::ACTIVE_OS_AWARD)->awardId, 9);
  EXPECT_FALSE(panel);
  // The ticked box is stored when the award is claimed; the preview, closed without a tick, leaves
  // the reminder on.
  EXPECT_FALSE(NoAlertUtils::getIsShow(StageReturnPanel::noAlertKey(WING)));
}

TEST_F(StageReturnPanelTest, APreviewClaimsNothing) {
  panel.open(WING, 4, StageReturnPanel::Preview);
  EXPECT_FALSE(widget("btnGetBack").enabled());
  tap("btnUp");
  EXPECT_FALSE(panel);
  EXPECT_TRUE(NoAlertUtils::getIsShow(StageReturnPanel::noAlertKey(WING)));
}

TEST(StageReturnPanelPicture, Looks) {
  checkScreenPicture("stage_return", {}, [] {
    fillTables();
    panel.open(WING, 4, StageReturnPanel::CanGet);
  });
  // Uses the tables that the first picture has filled, so it has to come second.
  checkScreenPicture("stage_return_preview", {}, [] { panel.open(WING, 4, StageReturnPanel::Preview); });
}
