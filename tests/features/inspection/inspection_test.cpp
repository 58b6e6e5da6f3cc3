#include "protocol/inspection.h"

#include "core/global_data.h"
#include "data/model/people/inspection.h"
#include "features/inspection/install.h"
#include "tests/support/belongings.h"
#include "tests/support/self_state.h"
#include "ui/kit/windows/panel_slot.h"

struct InspectionTest : BelongingsTest {
  InspectionTest() : BelongingsTest({installInspection}) { selfInfo().career = 1; }
  void inspect(int page, int64_t userId = 7) {
    CommonMessageAdder::infoQuery(userId, page);
    InfoQuery other;
    other.userId = userId;
    other.detail.figure = {.nick = "小明", .level = 45, .career = 3, .combat = 900};
    other.gems = {{0, {1, 1, 1, 9}}, {12, {5}}};
    server.send(MessageType::INFO_QUERY, other);
    server.send(MessageType::OATH_INFO_2, SwornNames{{"甲", "乙", "丙"}});
  }
};

TEST_F(InspectionTest, InspectingAMissingCompanionOpensTheHerosPage) {
  inspect(InspectPage::pet);
  EXPECT_EQ(text("nameLabel"), "小明  Lv.45");
  EXPECT_EQ(text("oathNameLable"), "甲、乙");
  EXPECT_FALSE(has("stand"));
}

TEST_F(InspectionTest, AnUnknownPlayerDoesNotShowThePreviousOneAgain) {
  inspect(InspectPage::role);
  tap("closeBtn");
  inspect(InspectPage::role, 0);
  EXPECT_EQ(takeTip(), texts("InfoQueryMessageHandler.text1"));
  EXPECT_FALSE(has("oathNameLable"));
}

TEST_F(InspectionTest, TheComparisonShowsTheDifferenceInCombatPower) {
  selfInfo().level = 50;
  inspect(InspectPage::fightComparison);
  EXPECT_NE(text("item2/valueLabel"), "0");
  EXPECT_EQ(text("item2/compareLabel"), "-" + text("item2/valueLabel"));
  EXPECT_EQ(widget("item2/compareImg").picture(), "arrow/ui_arrow3.png");
  EXPECT_EQ(models::baoshiInfo->fight, 0);
  tap("item5/handBtn");
  EXPECT_EQ(takeTip(), texts("common.btnlabel46") + "52" + texts("common.btnlabel47"));
}

// The reply with the comparison may arrive when somebody has just proposed to the player.
TEST_F(InspectionTest, TheComparisonLeavesAQuestionOpenThatThePlayerHasNotAnswered) {
  struct Proposal : PopUp {
    using PopUp::PopUp;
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
  hero.setServerCommon();
  inspect(InspectPage::fightComparison);
  EXPECT_FALSE(covering);
}
