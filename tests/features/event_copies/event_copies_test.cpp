#include "core/events/scene.h"
#include "core/notice.h"
#include "data/static/copies/copy_id.h"
#include "features/event_copies/event_records.h"
#include "features/event_copies/install.h"
#include "tests/hud/world_screen.h"

struct EventCopiesTest : ScreenTest, Notice {
  std::string said;
  World world{50};
  ServerEnd& server = world.server;
  EventCopiesTest() : ScreenTest({installNet, installWorld, installHud, installEventCopies}) { useNotice(this); }
  ~EventCopiesTest() override { useNotice(nullptr); }
  void tip(std::string_view words) override { said = words; }
  void fightChange(int64_t, int64_t) override {}
  bool there(std::string_view path) { return ScreenTest::scene().find(path); }
  void enter(int copyId) {
    server.say(MessageType::COPY_ENTER_IN, CopyEnterIn{copyId, 1, copyId});
    world.enter(World::FIELD);
  }
};

TEST_F(EventCopiesTest, AQuestionWithoutTextOnlySetsTheClock) {
  enter(CopyId::DATI);
  server.say(MessageType::ANSWER_TOPIC, AnswerTopic{29, 5, "对吗？"});
  server.say(MessageType::ANSWER_TOPIC, AnswerTopic{28, 30, ""});
  EXPECT_EQ(text("questionLabel") + text("clockLabel"), "第2题：对吗？20");
}

TEST_F(EventCopiesTest, EachDigStartsAtZeroAndRequestsTheRankingRarely) {
  enter(CopyId::TANBAO);
  server.say(MessageType::TB_INFO, TbInfo{{}, 200, 500});
  EXPECT_EQ(text("rank_label"), "200");
  for (int asked : {1, 0}) {
    tap("info_btn");
    EXPECT_EQ(server.count(MessageType::TB_RANK), asked);
    server.say(MessageType::TB_RANK, TbRank{{{200, "青禾", 1, 10}}});
    tap("closeBtn");
  }
  enter(CopyId::TANBAO);
  EXPECT_EQ(models::copyTBInfo->standing.copper, 0);
  said.clear();
  for (auto [copper, words] : {std::pair{500, ""}, {420, "损失80铜币"}}) {  // the first report after entering announces no gain
    server.say(MessageType::TB_INFO, TbInfo{{}, 200, copper});
    EXPECT_EQ(said, words);
  }
}

TEST_F(EventCopiesTest, ACardIsDrawnOnceForTheGoalOfThisHunt) {
  server.say(MessageType::YCDY_INFO, YcdyInfo{YcdyInfo::GOAL});  // a late report from the previous hunt
  enter(CopyId::YICHUI);
  server.say(MessageType::YCDY_CARD, YcdyCard{0});
  server.say(MessageType::YCDY_INFO, YcdyInfo{YcdyInfo::GOAL - 1});
  EXPECT_FALSE(there("card1"));
  server.say(MessageType::YCDY_INFO, YcdyInfo{YcdyInfo::GOAL});
  tap("card1");
  tap("card2");
  app().frames(11 * 60);  // no answer comes
  server.say(MessageType::YCDY_INFO, YcdyInfo{YcdyInfo::GOAL});
  EXPECT_FALSE(there("card1"));
  EXPECT_EQ(server.count(MessageType::YCDY_CARD_AWARD), 1);

  server.say(MessageType::YCDY_CARD, YcdyCard{0});
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);  // before a card was chosen
  EXPECT_EQ(server.count(MessageType::YCDY_CARD_AWARD), 1);
}
