/*
 * Covers the death screen: when it opens, which ways of reviving it offers and what it asks of the
 * server. The constructor of the fixture lets the hero die and waits until the screen is there.
 * From then on a test taps buttons, sends money or dungeon messages and takes the resulting
 * requests from the fake server. The hero rises when a test calls setServerCommon, which stands
 * for the server's answer; a request alone leaves the screen open.
 */
#include "core/events/scene.h"
#include "core/notice.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_id.h"
#include "protocol/copies.h"
#include "protocol/hero.h"
#include "tests/hud/fake_world.h"
#include "tests/support/tip_capture.h"
#include "ui/kit/windows/alert.h"

struct RevivalTest : HudTest {
  RoleStateInfo& state = selfOnMap()->stateInfo;
  RevivalTest() { die(); }
  void die() {
    state.setServerState(RoleState::dead);
    // The screen opens after 60 frames, and one more makes sure of it.
    app().runFrames(61);
  }
  // Takes the request away, so a later call reports a new one or 0 if none has come since.
  int takeRequestedKind() {
    auto request = world.server.takeRequest(MessageType::PLAYER_RELIVE);
    return request ? request->kind : 0;
  }
  bool isOpen() { return has("reliveBtn1"); }
};

TEST_F(RevivalTest, RevivingAtTheRevivalPointIsPossibleAfterFiveSeconds) {
  tap("reliveBtn1");
  EXPECT_EQ(takeRequestedKind(), 0);
  EXPECT_EQ(text("reliveBtn1"), "返回复活点 4");
  // The button read 4 after the first second, so the wait of five seconds is over now.
  runSeconds(4);
  EXPECT_EQ(text("reliveBtn1"), "返回复活点");
  tap("reliveBtn1");
  EXPECT_EQ(takeRequestedKind(), PlayerRevivalRequest::atPoint);
  EXPECT_TRUE(isOpen());  // until the server has revived the hero
  state.setServerCommon();
  app().runFrames(1);
  EXPECT_FALSE(isOpen());
}

TEST_F(RevivalTest, TheScreenOpensAfterASecondSoThatTheHeroIsSeenToFall) {
  // Brings the hero back to life for a frame, which closes any open screen, and lets him die
  // again. It stops 50 frames after the death, shortly before the screen opens.
  auto fall = [&] {
    state.setServerCommon();
    app().runFrames(1);
    state.setServerState(RoleState::dead);
    app().runFrames(50);
    EXPECT_FALSE(touches().canReach(widget("reliveBtn2")));
    EXPECT_FALSE(touches().canReach(widget("chatBtn"))) << "the rest of the display is blocked at once";
  };
  fall();
  // He rises at frame 50, so at frame 70 no screen may have opened.
  state.setServerCommon();
  app().runFrames(20);
  EXPECT_FALSE(isOpen());
  fall();
  app().runFrames(20);
  EXPECT_TRUE(isOpen());
  EXPECT_TRUE(touches().canReach(widget("reliveBtn2")));
}

TEST_F(RevivalTest, ShortcutsToOpenFeaturesAreOfferedRatherThanToLockedOnes) {
  selfInfo().level = 45;  // only 法宝, 锻造 and 武魂 are open, which are neighbours in the list of shortcuts and offered together
  // Several deaths, since a single one would not show that the offer is the same each time.
  for (int death = 0; death < 5; ++death) {
    state.setServerCommon();
    app().runFrames(1);
    die();
    EXPECT_EQ(text("caption1"), "法宝");
  }
}

TEST_F(RevivalTest, TheRequestIsRepeatedUntilTheServerRevivesTheHero) {
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);  // does not close the death screen
  EXPECT_TRUE(isOpen());
  // With a free revival left, the tap sends its request without asking about gold.
  selfInfo().vipInfo.reliveCount = 1;
  tap("reliveBtn2");
  EXPECT_EQ(takeRequestedKind(), PlayerRevivalRequest::inPlace);
  Alert::tell("?", 0);  // the player may be away and leave an alert unanswered
  for (int refused = 0; refused < 2; ++refused) {
    // That is 1810 frames, ten more than the 30 seconds of the countdown. No answer follows, so
    // the second round must produce a new request.
    app().runFrames(30 * 60 + 10);
    EXPECT_EQ(takeRequestedKind(), PlayerRevivalRequest::atPoint);
    EXPECT_TRUE(isOpen());
  }
}

TEST_F(RevivalTest, InAFinishedDungeonTheScreenOpensOnlyAfterAWhile) {
  int copyId = CopyId::LIANYU;
  world.server.send(MessageType::COPY_ENTER_IN, {copyId, 1, copyId});
  app().runFrames(61);
  EXPECT_TRUE(isOpen());
  world.server.send(MessageType::COPY_DEFENCEDAWARD, {copyId, 5, 10, 10});
  app().runFrames(61);
  EXPECT_FALSE(isOpen());
  runSeconds(10);
  EXPECT_TRUE(isOpen()) << "the player is still in the dungeon after ten seconds, and must be able to revive";
}

TEST_F(RevivalTest, RevivingOnTheSpotCostsGoldUnlessAFreeRevivalIsLeft) {
  world.server.send(MessageType::UPDATE_SELF_MONEY, {.gold = 9});
  tap("reliveBtn2");
  EXPECT_EQ(takeRequestedKind(), 0);
  world.server.send(MessageType::UPDATE_SELF_MONEY, {.gold = 10});
  tap("reliveBtn2");
  // Gold is sufficient now, but a question about the price comes first, and nothing is sent until
  // it is answered.
  EXPECT_EQ(takeRequestedKind(), 0);
  runSeconds(31);
  EXPECT_EQ(takeRequestedKind(), 0) << "the countdown pauses while the question is open";
  // Declines the price, which leads back to the death screen.
  tap("nomalBtn2");
  world.server.send(MessageType::UPDATE_SELF_MONEY, {.gold = 9, .bindGold = 10});
  tap("reliveBtn2");
  EXPECT_EQ(takeRequestedKind(), 0);
  world.server.send(MessageType::UPDATE_SELF_MONEY, {.gold = 10});
  tap("reliveBtn2");
  tap("nomalBtn1");  // confirms the price
  EXPECT_EQ(takeRequestedKind(), PlayerRevivalRequest::inPlace);
  world.server.send(MessageType::UPDATE_SELF_MONEY, MoneyRecord{});  // the price has been paid
  // The hero has no gold at this point, so this revival can succeed only because it is free.
  selfInfo().vipInfo.reliveCount = 1;
  tap("reliveBtn2");
  EXPECT_EQ(takeRequestedKind(), PlayerRevivalRequest::inPlace);
}

TEST_F(RevivalTest, ATapOnALockedFeatureRevivesTheHeroAndNamesTheRequiredLevel) {
  // Must exist before the tap in order to catch its tip.
  TipCapture tips;
  std::string name = text("caption3");
  tap("btn3");
  std::string tip = tips.take();
  EXPECT_TRUE(tip.starts_with(name) && tip.ends_with("级开启")) << tip;
  EXPECT_EQ(takeRequestedKind(), PlayerRevivalRequest::atPoint);
  EXPECT_FALSE(selfInfo().errand.goOn);
}
