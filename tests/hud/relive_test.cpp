/*
 * Lets the hero die and follows the death screen until he is revived. The fixture kills him in its
 * constructor, so each test starts with the screen already open. Death and revival are set
 * directly on the hero's state, while money and dungeon messages come from the server end, and
 * what the player asks for is read from the requests that arrive there. Time passes by counting
 * frames, sixty to a second.
 */
#include "core/events/scene.h"
#include "core/notice.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_id.h"
#include "protocol/copies.h"
#include "protocol/hero.h"
#include "tests/hud/world_screen.h"
#include "ui/kit/windows/alert.h"

struct ReliveTest : HudTest {
  // Bound after the base class has put the hero on the map, so he exists by then.
  RoleStateInfo& state = selfOnMap()->stateInfo;
  ReliveTest() { die(); }
  void die() {
    state.setServerState(RoleState::dead);
    // One frame more than a second, which is how long the screen takes to open.
    app().frames(61);
  }
  // Returns 0 if no request was heard, so 0 stands for "nothing asked" in the checks.
  int asked() {
    auto request = world.server.heard<PlayerReliveRequest>(MessageType::PLAYER_RELIVE);
    return request ? request->kind : 0;
  }
  bool open() { return ScreenTest::scene().find("reliveBtn1"); }
};

TEST_F(ReliveTest, RevivingAtTheRevivalPointIsPossibleAfterFiveSeconds) {
  tap("reliveBtn1");
  EXPECT_EQ(asked(), 0);
  // One of the five seconds passed in die(), so 4 are left. The 240 frames below use them up.
  EXPECT_EQ(text("reliveBtn1"), "返回复活点 4");
  app().frames(240);
  EXPECT_EQ(text("reliveBtn1"), "返回复活点");
  tap("reliveBtn1");
  EXPECT_EQ(asked(), PlayerReliveRequest::atPoint);
  EXPECT_TRUE(open());  // until the server has revived the hero
  state.setServerCommon();
  app().frames(1);
  EXPECT_FALSE(open());
}

TEST_F(ReliveTest, TheScreenOpensAfterASecondSoThatTheHeroIsSeenToFall) {
  // The case in which he stays dead comes last, because the check after the loop needs an open
  // screen.
  for (bool risesAtOnce : {true, false}) {
    state.setServerCommon();
    app().frames(1);
    state.setServerState(RoleState::dead);
    app().frames(50);
    EXPECT_FALSE(touches().reach(widget("reliveBtn2")));
    EXPECT_FALSE(touches().reach(widget("chatBtn"))) << "the rest of the display is blocked at once";
    if (risesAtOnce) state.setServerCommon();
    // Makes 70 frames since death, past the second after which the screen would open.
    app().frames(20);
    EXPECT_EQ(open(), !risesAtOnce);
  }
  EXPECT_TRUE(touches().reach(widget("reliveBtn2")));
}

TEST_F(ReliveTest, ShortcutsToOpenFeaturesAreOfferedRatherThanToLockedOnes) {
  selfInfo().level = 45;  // only 法宝, 锻造 and 武魂 are open, which are neighbours in the list of shortcuts and offered together
  for (int death = 0; death < 5; ++death) {
    // He has to be alive for a frame, so that the old screen closes and the next death opens a new
    // one.
    state.setServerCommon();
    app().frames(1);
    die();
    EXPECT_EQ(text("caption1"), "法宝");
  }
}

TEST_F(ReliveTest, TheRequestIsRepeatedUntilTheServerRevivesTheHero) {
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);  // does not close the death screen
  EXPECT_TRUE(open());
  selfInfo().vipInfo.reliveCount = 1;
  tap("reliveBtn2");
  EXPECT_EQ(asked(), PlayerReliveRequest::inPlace);
  Alert::tell("?", 0);  // the player may be away and leave an alert unanswered
  for (int refused = 0; refused < 2; ++refused) {
    // Just over the 30 seconds after which the screen itself asks for the revival point, even
    // though the player had chosen to revive in place.
    app().frames(30 * 60 + 10);
    EXPECT_EQ(asked(), PlayerReliveRequest::atPoint);
    EXPECT_TRUE(open());
  }
}

TEST_F(ReliveTest, InAFinishedDungeonTheScreenOpensOnlyAfterAWhile) {
  int copyId = CopyId::LIANYU;
  world.server.say(MessageType::COPY_ENTER_IN, CopyEnterIn{copyId, 1, copyId});
  app().frames(61);
  EXPECT_TRUE(open());
  // The award ends the dungeon, and the open screen closes.
  world.server.say(MessageType::COPY_DEFENCEDAWARD, CopyDefencedaward{copyId, 5, 10, 10});
  app().frames(61);
  EXPECT_FALSE(open());
  app().frames(600);
  EXPECT_TRUE(open()) << "the player is still in the dungeon after ten seconds, and must be able to revive";
}

TEST_F(ReliveTest, RevivingOnTheSpotCostsGoldUnlessAFreeRevivalIsLeft) {
  world.server.say(MessageType::UPDATE_SELF_MONEY, MoneyRecord{.gold = 9});
  tap("reliveBtn2");
  EXPECT_EQ(asked(), 0);
  world.server.say(MessageType::UPDATE_SELF_MONEY, MoneyRecord{.gold = 10});
  tap("reliveBtn2");
  EXPECT_EQ(asked(), 0);
  app().frames(31 * 60);
  EXPECT_EQ(asked(), 0) << "the countdown pauses while the question is open";
  tap("nomalBtn2");
  // Bound gold does not count towards the price of 10, so 9 gold is still too little.
  world.server.say(MessageType::UPDATE_SELF_MONEY, MoneyRecord{.gold = 9, .bindGold = 10});
  tap("reliveBtn2");
  EXPECT_EQ(asked(), 0);
  world.server.say(MessageType::UPDATE_SELF_MONEY, MoneyRecord{.gold = 10});
  tap("reliveBtn2");
  tap("nomalBtn1");  // confirms the price
  EXPECT_EQ(asked(), PlayerReliveRequest::inPlace);
  world.server.say(MessageType::UPDATE_SELF_MONEY, MoneyRecord{});  // the price has been paid
  selfInfo().vipInfo.reliveCount = 1;
  tap("reliveBtn2");
  EXPECT_EQ(asked(), PlayerReliveRequest::inPlace);
}

TEST_F(ReliveTest, ATapOnALockedFeatureRevivesTheHeroAndNamesTheRequiredLevel) {
  struct : Notice {
    std::string said;
    void tip(std::string_view words) override { said = words; }
    void fightChange(int64_t, int64_t) override {}
  } heard;
  useNotice(&heard);
  tap("btn3");
  // The notice is a local object, so the pointer to it must be withdrawn before the test ends.
  useNotice(nullptr);
  EXPECT_TRUE(heard.said.ends_with("级开启")) << heard.said;
  EXPECT_EQ(asked(), PlayerReliveRequest::atPoint);
  EXPECT_FALSE(selfInfo().errand.goOn);
}
