/*
 * Plays three event dungeons against a fake server and checks their labels, tips and requests.
 * enterCopy announces the dungeon and then changes the map, and entering also discards what an
 * earlier run has left in the models.
 */
#include "core/events/scene.h"
#include "core/notice.h"
#include "data/static/copies/copy_id.h"
#include "features/event_copies/event_records.h"
#include "features/event_copies/install.h"
#include "tests/hud/fake_world.h"

struct EventCopiesTest : ScreenTest, Notice {
  std::string lastTip;
  FakeWorld world{50};
  FakeServer& server = world.server;
  // The fixture receives the tips itself. The destructor takes it out again, or the notice would
  // point at a destroyed object.
  EventCopiesTest() : ScreenTest({installNet, installWorld, installHud, installEventCopies}) { useNotice(this); }
  ~EventCopiesTest() override { useNotice(nullptr); }
  void showTip(std::string_view words) override { lastTip = words; }
  void showCombatChange(int64_t, int64_t) override {}
  void enterCopy(int copyId) {
    server.send(MessageType::COPY_ENTER_IN, {copyId, 1, copyId});
    world.enterMap(FakeWorld::FIELD);
  }
};

TEST_F(EventCopiesTest, AQuestionWithoutTextOnlySetsTheClock) {
  enterCopy(CopyId::DATI);
  server.send(MessageType::ANSWER_TOPIC, {29, 5, "对吗？"});
  // With an empty text the question sent with 29 stays on screen, and only the clock changes.
  server.send(MessageType::ANSWER_TOPIC, {28, 30, ""});
  EXPECT_EQ(text("questionLabel"), "第2题：对吗？");
  EXPECT_EQ(text("clockLabel"), "20");
}

TEST_F(EventCopiesTest, EachDigStartsAtZeroAndRequestsTheRankingRarely) {
  enterCopy(CopyId::TANBAO);
  server.send(MessageType::TB_INFO, {{}, 200, 500});
  EXPECT_EQ(text("rank_label"), "200");
  for (int requestCount : {1, 0}) {
    tap("info_btn");
    EXPECT_EQ(server.takeRequestCount(MessageType::TB_RANK), requestCount);
    server.send(MessageType::TB_RANK, {{{200, "青禾", 1, 10}}});
    tap("closeBtn");
  }
  enterCopy(CopyId::TANBAO);
  EXPECT_EQ(models::copyTBInfo->standing.copper, 0);
  // The first report expects an empty tip, so an older one must be gone. The second report loses
  // 500 - 420 = 80.
  lastTip.clear();
  for (auto [copper, words] : {std::pair{500, ""}, {420, "损失80铜币"}}) {  // the first report after entering announces no gain
    server.send(MessageType::TB_INFO, {{}, 200, copper});
    EXPECT_EQ(lastTip, words);
  }
}

TEST_F(EventCopiesTest, ACardIsDrawnOnceForTheGoalOfThisHunt) {
  server.send(MessageType::YCDY_INFO, {YcdyInfo::MAX_SCORE});  // a late report from the previous hunt
  enterCopy(CopyId::YICHUI);
  server.send(MessageType::YCDY_CARD, {0});
  server.send(MessageType::YCDY_INFO, {YcdyInfo::MAX_SCORE - 1});
  EXPECT_FALSE(has("card1"));
  server.send(MessageType::YCDY_INFO, {YcdyInfo::MAX_SCORE});
  tap("card1");
  tap("card2");
  runSeconds(11);  // no answer comes
  // The two taps above sent one request, and the same full score must not open the cards a second
  // time.
  server.send(MessageType::YCDY_INFO, {YcdyInfo::MAX_SCORE});
  EXPECT_FALSE(has("card1"));
  EXPECT_EQ(server.takeRequestCount(MessageType::YCDY_CARD_AWARD), 1);

  server.send(MessageType::YCDY_CARD, {0});
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);  // before a card was chosen
  // Closing the cards without a choice still sends one request, so the draw is not lost.
  EXPECT_EQ(server.takeRequestCount(MessageType::YCDY_CARD_AWARD), 1);
}
