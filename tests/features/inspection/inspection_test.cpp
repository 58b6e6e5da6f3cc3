/*
 * These tests open the inspection of another player and the comparison of combat power. The helper
 * inspect first sends the query, which fixes the page wanted, and then delivers the replies: the
 * player's details, a mount and the oath names. Tests prepare the hero's own data beforehand,
 * since the windows compare it with the replies. The last two tests check which pop-ups an
 * arriving comparison may close.
 */
#include "protocol/inspection.h"

#include "core/global_data.h"
#include "data/model/companions/companions.h"
#include "data/model/people/inspection.h"
#include "features/inspection/install.h"
#include "tests/support/belongings.h"
#include "tests/support/items.h"
#include "tests/support/self_state.h"
#include "ui/kit/windows/panel_slot.h"

struct InspectionTest : BelongingsTest {
  static constexpr int MOUNT_HELMET = 10905;
  // While its goodsId is 0, inspect reports no worn equipment.
  GoodsRecord wornSword;
  InspectionTest() : BelongingsTest({installInspection}) { selfInfo().career = Career{1}; }
  // The default mount is an empty summary, so a test that needs a mount passes one with exists
  // set.
  void inspect(InspectPage page, int64_t userId = 7, const CompanionSummary& mount = {}) {
    CommonMessageAdder::infoQuery(userId, page);
    InfoQuery other;
    other.userId = userId;
    other.detail.figure = {.nick = "小明", .level = 45, .career = Career{3}, .combat = 900};
    other.gems = {{0, {1, 1, 1, 9}}, {12, {5}}};
    if (wornSword.goodsId) other.equipment = {{wornSword.position, wornSword}};
    other.companionPieces = {{MOUNT_HELMET, 1, 3, 0}};
    server.send(MessageType::INFO_QUERY, other);
    server.send(companionMessages(CompanionKind::rider).summary, mount);
    server.send(MessageType::OATH_INFO_2, {{"甲", "乙", "丙"}});
  }
};

TEST_F(InspectionTest, InspectingAMissingCompanionOpensTheHerosPage) {
  // The replies bring no pet, so the hero's page must appear instead of an empty companion page.
  inspect(InspectPage::pet);
  EXPECT_EQ(text("nameLabel"), "小明  Lv.45");
  EXPECT_EQ(text("oathNameLable"), "甲、乙");
  EXPECT_FALSE(has("stand"));
}

TEST_F(InspectionTest, AnInspectedCompanionIsComparedWithThePlayersOwn) {
  HidingCompanionUpdate own;
  own.stage = 4;
  own.values = {{8, 100}};
  models::companions->of(CompanionKind::rider).updateInfo(own);
  // The difference is the player's own value minus the other's: 100 - 150 = -50.
  inspect(InspectPage::rider, 7, {.exists = true, .stage = 8, .qianneng = 5, .chengzhang = 2, .fight = 4200, .values = {{8, 150}}});
  EXPECT_EQ(text("info_label1"), "150");
  EXPECT_EQ(text("plus_label1"), "-50");
  app().runFrames(30);
  EXPECT_EQ(findIllegibleTexts(), "");
  tap("animaEquip1");
  EXPECT_EQ(text("compareLabel"), "10600");
}

TEST_F(InspectionTest, ADoubleTapTakesOffAnOwnPiece) {
  beWarrior(60);
  wornSword = {.goodsId = 9, .templateId = LEVEL_20_SWORD, .count = 1, .position = 5};
  putGoods(wornSword);
  // The inspected id is now the player's own, which is what makes the sword a piece that can be
  // taken off.
  selfInfo().userId = 7;
  inspect(InspectPage::role);
  // The two taps follow each other with no frames run in between, and together they must move the
  // sword only once.
  for (int taps = 0; taps < 2; ++taps) finger.tap(widget("equipCell5"));
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_MOVE), 1);
}

TEST_F(InspectionTest, AnUnknownPlayerDoesNotShowThePreviousOneAgain) {
  inspect(InspectPage::role);
  tap("closeBtn");
  // Id 0 means that the player was not found. Data from the first inspection is still around and
  // must not open the page again.
  inspect(InspectPage::role, 0);
  EXPECT_EQ(takeTip(), texts("InfoQueryMessageHandler.text1"));
  EXPECT_FALSE(has("oathNameLable"));
}

TEST_F(InspectionTest, TheComparisonShowsTheDifferenceInCombatPower) {
  selfInfo().level = 50;
  inspect(InspectPage::fightComparison);
  EXPECT_NE(text("item2/valueLabel"), "0");
  // The player's own value is 0, so the difference is the other's whole value with a minus sign.
  EXPECT_EQ(text("item2/compareLabel"), "-" + text("item2/valueLabel"));
  EXPECT_EQ(widget("item2/compareImg").picture(), "arrow/ui_arrow3.png");
  EXPECT_EQ(models::baoshiInfo->fight, 0);
  // The hero is at level 50 and this entry opens at 52.
  tap("item5/handBtn");
  EXPECT_EQ(takeTip(), texts("common.btnlabel46") + "52" + texts("common.btnlabel47"));
}

// The reply with the comparison may arrive when somebody has just proposed to the player.
TEST_F(InspectionTest, TheComparisonLeavesAQuestionOpenThatThePlayerHasNotAnswered) {
  struct Proposal : PopUp {
    using PopUp::PopUp;
    // This property is what keeps the proposal open when the comparison arrives.
    bool canOpenByItself() const override { return true; }
  };
  PanelSlot<Proposal> proposal;
  proposal.open("relivePanel");
  inspect(InspectPage::fightComparison);
  EXPECT_TRUE(proposal);
}

// The reply with the comparison may arrive when the hero has just died.
TEST_F(InspectionTest, TheComparisonClosesAllPopUpsExceptTheOneForReviving) {
  PanelSlot<PopUp> covering;
  covering.open("relivePanel");
  SelfState hero;
  hero.setServerState(RoleState::dead);
  inspect(InspectPage::fightComparison);
  EXPECT_TRUE(covering);
  // The same pop-up under the same name is now closed, so it was the hero's death that protected
  // it.
  hero.setServerCommon();
  inspect(InspectPage::fightComparison);
  EXPECT_FALSE(covering);
}
