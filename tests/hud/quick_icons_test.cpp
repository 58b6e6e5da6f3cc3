/*
 * Checks the row of small icons that tell the player about waiting letters, requests and offers,
 * and the lists they open. Events and server messages make the icons appear; taps answer the
 * requests, and the answers are read back from the fake server. An icon goes away when nothing is
 * left behind it, and the others move up to close the gap.
 */
#include "core/events/global.h"
#include "core/events/hud.h"
#include "core/global_data.h"
#include "data/model/people/letter_info_list.h"
#include "protocol/friends.h"
#include "protocol/team.h"
#include "tests/hud/fake_world.h"
#include "ui/kit/windows/leave_role.h"

namespace {

struct QuickIconsTest : HudTest {
  // Level 19 is one below the level at which payIcon appears.
  QuickIconsTest() : HudTest(19, FakeWorld::TOWN) {}
  void sendFriendRequest(int64_t id) { world.server.send(MessageType::FRIEND_RESPONSE, {.userId = id, .nick = "青禾"}); }
};

TEST_F(QuickIconsTest, AreShownWithoutGapsWhileSomethingIsWaiting) {
  models::letterInfoList->updates({{{.letterId = 1}, {.letterId = 2}}});
  sendFriendRequest(21);
  bus().dispatch(GlobalEventType::global_paypreUpdate, true);
  EXPECT_FALSE(isShown("payIcon"));
  selfInfo().setLevel(20);
  EXPECT_EQ(text("mailIcon/countLabel"), "2");
  const float mailX = widget("mailIcon").x(), friendX = widget("friendIcon").x();
  EXPECT_LT(widget("payIcon").x(), friendX);

  // Hides the icons while the letters are removed, so the row has to be laid out afresh when it
  // returns: friendIcon takes the place of mailIcon, and payIcon that of friendIcon.
  bus().dispatch(GlobalEventType::scene_showQuickIcon, true);
  EXPECT_FALSE(isShown("friendIcon"));
  models::letterInfoList->removeLetters(1);
  models::letterInfoList->removeLettersAll({2});
  bus().dispatch(GlobalEventType::scene_showQuickIcon, false);
  EXPECT_FALSE(isShown("mailIcon"));
  EXPECT_TRUE(isShown("friendIcon"));
  EXPECT_EQ(widget("friendIcon").x(), mailX);
  EXPECT_EQ(widget("payIcon").x(), friendX);
}

TEST_F(QuickIconsTest, RequestsAreAnsweredOneByOneOrAllAtOnce) {
  for (int id : {21, 22, 23}) sendFriendRequest(id);
  tap("friendIcon");
  // A team request that arrives while the friend requests are listed must not get into that list;
  // the next tap still answers friend 21.
  world.server.send(MessageType::TEAM_RESPONSE, {.userId = 30});
  tap("listView/agreeBtn");
  auto first = world.server.takeRequest(MessageType::FRIEND_ACCEPT);
  ASSERT_TRUE(first);
  EXPECT_EQ(first->userId, 21);
  EXPECT_TRUE(first->accept);
  EXPECT_EQ(text("friendIcon/countLabel"), "2");
  tap("refuseBtn");
  EXPECT_FALSE(world.server.takeRequest(MessageType::FRIEND_ACCEPT).value().accept);
  // One tap on refuseBtn answers both remaining requests, 22 and 23. The line above took one of
  // the answers, so one is left.
  EXPECT_EQ(world.server.takeRequestCount(MessageType::FRIEND_ACCEPT), 1);
  EXPECT_FALSE(isShown("friendIcon"));
  EXPECT_FALSE(isShown("listView"));

  tap("teamIcon");
  leaveRole();
  EXPECT_FALSE(isShown("teamIcon"));
  EXPECT_FALSE(isShown("listView"));
  // Leaving the role drops the open team request without answering it.
  EXPECT_EQ(world.server.takeRequestCount(MessageType::TEAM_RESPONSE), 0);
}

TEST_F(QuickIconsTest, RequestsCanBeAnsweredWhileTheHeroArrivesAtAnNpc) {
  constexpr int MAYOR = 100101;
  // One request is answered beside the NPC panel, the other has to remain for the attempt under
  // the loading screen.
  for (int id : {21, 22}) sendFriendRequest(id);
  tap("friendIcon");
  layers().showNpcPanel(MAYOR);
  runSeconds(1);
  finger.tap(widget("listView/agreeBtn"));
  EXPECT_TRUE(world.server.takeRequest(MessageType::FRIEND_ACCEPT));
  world.server.send(MessageType::MAP_ENTER, {FakeWorld::FIELD, 900, 700});
  app().runFrames(2);
  finger.tap(widget("listView/agreeBtn"));
  EXPECT_FALSE(world.server.takeRequest(MessageType::FRIEND_ACCEPT)) << "the loading screen covers the list";
}

TEST_F(QuickIconsTest, MissingPicturesAreOfferedFromLevel50UntilTheyAreThere) {
  struct Downloader : Owner {
    Downloader() { bus().addEventListener(GlobalEventType::global_loadExtImage, &Downloader::load, this); }
    void load() {
      // The flag is set before the event goes out, so that its listeners already see the pictures
      // as loaded.
      globalData.isExtImageLoaded = true;
      bus().dispatch(GlobalEventType::global_extImageLoaded);
    }
  } downloader;
  globalData.isExtImageLoaded = false;
  selfInfo().setLevel(49);
  EXPECT_FALSE(isShown("plusIcon"));
  selfInfo().setLevel(50);
  tap("plusIcon");
  finger.tap({5, 5});  // a tap outside does not close the question
  // Declines. The icon must stay, or the next tap would find nothing.
  tap("nomalBtn2");
  tap("plusIcon");
  tap("nomalBtn1");
  EXPECT_FALSE(isShown("plusIcon"));
}

}  // namespace
