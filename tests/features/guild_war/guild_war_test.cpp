/*
 * These tests check the guild war's ranking, its result window and the call to the members. The
 * ranking test acts as the server, answering each requested page and swiping to the next. The
 * result test writes its message byte by byte, so it covers the decoding as well as the window.
 * The tests of the call let seconds pass to see when an answer leaves without a tap.
 */
#include "core/events/guild_war.h"

#include "core/events/scene.h"
#include "data/model/copies/copy_bz_info.h"
#include "engine/scene/scroll.h"
#include "features/guild_war/install.h"
#include "tests/support/fake_server.h"
#include "tests/support/screen_test.h"

struct GuildWarTest : ScreenTest {
  FakeServer server;
  GuildWarTest() : ScreenTest({installGuildWar}) { loadTables(); }

  void sendPage(int page, int guilds) {
    GuildWarPersonRank message{2, page, 4, 250, {}};
    // A page holds nine ranks: page 1 starts at 9 - 8 = 1 and page 2 at 18 - 8 = 10, hence the
    // guild 帮10 in the test below.
    for (int rank = page * 9 - 8; std::ssize(message.clubs) < guilds; ++rank)
      message.clubs.push_back({rank, 0, 0, 1, formatText("帮%s", rank)});
    server.send(MessageType::CLUB_WAR_PERSON_RANK, message);
  }
  // Gives 0 if nothing was requested, which no real page uses here.
  int takeRequestedPage() { return server.takeRequest(MessageType::CLUB_WAR_PERSON_RANK).value_or(GuildWarPersonRankRequest{}).page; }
  void swipe(float distance) {
    app().runFrames(1);
    Point middle{300, 300};
    finger.drag(middle, middle + Point{distance, 0});
    app().runFrames(1);
  }
};

TEST_F(GuildWarTest, TheRankingAsksForEachPageOnceAndForTheFirstAtEachOpening) {
  auto openAndTurnPage = [&] {
    bus().dispatch(GlobalEventType::scene_showBangzhanRankPanel);
    EXPECT_EQ(takeRequestedPage(), 1);
    sendPage(1, 9);
    EXPECT_EQ(text("tier4/winsLabel"), "4/5");
    // The points are shown uncapped, so 250 may stand against a goal of 200.
    EXPECT_EQ(text("tier4/pointsLabel"), "250/200");
    swipe(-100);
  };
  openAndTurnPage();
  EXPECT_EQ(takeRequestedPage(), 2);
  sendPage(2, 1);
  EXPECT_EQ(text("clubLabel"), "[1]帮10");
  tap("closeBtn");
  // Reopening asks for page 1 again, but the swipe finds page 2 still stored.
  openAndTurnPage();
  EXPECT_EQ(takeRequestedPage(), 0) << "the client still has the second page";
  EXPECT_EQ(text("clubLabel"), "[1]帮10");
}

TEST_F(GuildWarTest, TheResultListsTheGuildsByRankAndStaysOpenWhenTheMapChanges) {
  // Names the guild that gets the mark in the result, so it has to arrive first.
  server.send(MessageType::CLUB_WAR_INFO, {.stoneClubId = 50});
  // The message contains the lengths of both lists, then the prizes, the wealth and the guilds. A guild's rank follows its server id.
  ByteWriter out;
  out.int16(2).int32(70).int32(900).byte(2).byte(1).int32(101001).byte(6).int32(100);
  // The guild of rank 5 is written before that of rank 1, so the expected order proves that the
  // client sorts.
  out.number(50).int32(0).int16(1).byte(5).int32(10).text("乙");
  out.number(51).int32(0).int16(1).byte(1).int32(80).text("甲");
  serverSocket().deliver(MessageType::CLUB_WAR_AWARD, out.bytes());
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);
  app().runFrames(5);
  EXPECT_EQ(text("wealthLabel"), "100");
  std::string rows;
  auto& list = dynamic_cast<ListView&>(widget("clubList"));
  for (int i = 0; i < list.count(); ++i)
    rows += list.item(i)->find<Widget>("clubLabel")->text() + (list.item(i)->find<Widget>("stoneMark")->enabled() ? "* " : " ");
  EXPECT_EQ(rows, "甲 乙* ");
}

TEST_F(GuildWarTest, AnUnansweredCallIsAcceptedAutomatically) {
  server.send(MessageType::CLUB_WAR_MEMBERS, {{7, 8}, "帮主"});
  // Nothing may go out within nine seconds; the answer falls in the following two.
  runSeconds(9);
  EXPECT_EQ(server.takeRequestCount(MessageType::CLUB_WAR_MEMBERS), 0);
  runSeconds(2);
  EXPECT_EQ(server.takeRequest(MessageType::CLUB_WAR_MEMBERS).value().second, 8);
}

TEST_F(GuildWarTest, ACallEndsWithTheWar) {
  server.send(MessageType::CLUB_WAR_MEMBERS, {{7, 8}, "帮主"});
  server.send(MessageType::CLUB_WAR_AWARD, {});
  app().runFrames(1);
  tap("backBtn");
  // Longer than the automatic answer takes, so a call that had survived the war would show up as a
  // request.
  runSeconds(11);
  EXPECT_EQ(server.takeRequestCount(MessageType::CLUB_WAR_MEMBERS), 0);
}
