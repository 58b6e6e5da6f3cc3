#include "core/events/chat.h"
#include "core/events/hud.h"
#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/server_clock.h"
#include "data/static/goods/category_type.h"
#include "data/static/people/channel_type.h"
#include "data/static/world/pk_mode_type.h"
#include "tests/hud/world_screen.h"
#include "ui/kit/shared/pay_pre_panel.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/rules/item_offers.h"
#include "ui/tips/tips_manager.h"

struct MainMenuTest : HudTest, Notice, Owner {
  std::string said;
  int openings = 0;
  explicit MainMenuTest(int level = 12, int map = World::TOWN) : HudTest(level, map) { useNotice(this); }
  ~MainMenuTest() override { useNotice(nullptr); }
  void open() { ++openings; }
  void tip(std::string_view words) override { said = words; }
  void fightChange(int64_t, int64_t) override {}
  bool inSight(const char* name) { return shown(name) && widget(name).windowRect().right() < app().windowSize().w; }
};

TEST_F(MainMenuTest, TheMenuRowSlidesInAndASecondTapReversesIt) {
  EXPECT_FALSE(inSight("setupBtn"));
  tap("menuBtn");
  app().frames(30);
  EXPECT_TRUE(inSight("setupBtn"));
  tap("menuBtn");
  tap("click_btn");  // a tap on the player's portrait also moves the menu row
  app().frames(30);
  EXPECT_TRUE(inSight("setupBtn"));
  bus().addEventListener(ModuleType::bag, &MainMenuTest::open, this);
  tap("playerBtn");
  EXPECT_EQ(openings, 1);
}

TEST_F(MainMenuTest, TheChatMakesRoomForTheMenuRow) {
  models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::WORLD, "hello"));
  tap("menuBtn");
  app().frames(30);
  Rect icon = widget("setupBtn").windowRect();
  EXPECT_GE(widget("lineArea").windowRect().y, icon.y + icon.h);
  EXPECT_LT(widget("chatBtn").windowRect().right(), 100);
  bus().addEventListener(ModuleType::chat, &MainMenuTest::open, this);
  tap("chatBtn");
  EXPECT_EQ(openings, 1);
}

TEST_F(MainMenuTest, TheSkillBarAndTheMainColumnShareACorner) {
  struct Case {
    const char* what;
    int map, copy;
    bool skills, column, top, exit;
  };
  for (auto& [what, map, copy, skills, column, top, exit] :
       {Case{"town", World::TOWN, -1, false, true, true, false}, Case{"field", World::FIELD, -1, true, false, true, true},
        Case{"copy", World::FIELD, 10002, true, false, false, true}, Case{"town again", World::TOWN, -1, false, true, true, false}}) {
    globalData.currentCopyId = copy;
    world.enter(map);
    EXPECT_EQ(shown("skillBtn1"), skills) << what;
    EXPECT_EQ(shown("menuBtn"), column) << what;
    EXPECT_EQ(shown("welfareIcon"), top) << what;
    EXPECT_EQ(shown("exitBtn"), exit) << what;
  }
  world.enter(World::FIELD);
  tap("click_btn");  // in the field, a tap on the portrait switches between the skill bar and the menu
  EXPECT_TRUE(shown("menuBtn"));
  EXPECT_FALSE(shown("skillBtn1"));
}

TEST_F(MainMenuTest, TheWorldMapLeadsToOtherMaps) {
  tap("mapBtn");
  struct Case {
    const char *place, *said;
    int map;
  };
  for (auto& [place, words, map] :
       {Case{"btn1", "", 0}, {"btn2", "", World::FIELD}, {"btn8", "56级后才能前往", 0}, {"btn9", "尚未开放", 0}}) {
    said.clear();
    tap(place);
    EXPECT_EQ(said, words) << place;
    auto jump = world.server.heard<JumpMapRequest>(MessageType::JUMP_MAP);
    EXPECT_EQ(jump ? jump->mapId : 0, map) << place;
  }
  world.enter(World::FIELD);
  EXPECT_FALSE(ScreenTest::scene().find("selfIcon"));
}

TEST_F(MainMenuTest, PvpBeginsAfterAQuestionAndEndsAfterFifteenMinutesAtTheEarliest) {
  auto& self = selfInfo();
  auto wished = [this] {
    struct Ear : Owner {
      int mode = -1;
      Ear() { bus().addEventListener(GlobalEventType::scene_changeMode, &Ear::hear, this); }
      void hear(int to) { mode = to; }
    } ear;
    tap("modeBtn");
    if (ScreenTest::scene().find("nomalBtn1")) tap("nomalBtn1");
    return ear.mode;
  };
  self.level = 39;
  EXPECT_EQ(wished(), -1);
  EXPECT_EQ(said, texts("PkBtn.text1"));
  self.level = 40;
  EXPECT_EQ(wished(), PKmodeType::CLUB);
  self.setPKmode(PKmodeType::CLUB);
  EXPECT_EQ(text("modeLabel"), "PK");
  int64_t now = serverSeconds();
  self.pvpChangeDate = now - 120;
  EXPECT_EQ(wished(), -1);
  self.pvpChangeDate = now - 900;
  EXPECT_EQ(wished(), PKmodeType::PEACE);
}

TEST_F(MainMenuTest, TheChatStripShowsTheLatestMessageForTenSeconds) {
  auto say = [](int channel, const char* words) { models::chatItemList->appendChatItem(make<ChatItemInfo>(channel, words)); };
  auto reads = [this](const char* words) {
    auto& lines = widget("lineArea").children();
    return shown("lineArea") && !lines.empty() && dynamic_cast<Widget&>(*lines.back()).text().find(words) != std::string::npos;
  };
  say(ChannelType::WORLD, "first");
  app().frames(5);
  say(ChannelType::WORLD, "second");
  app().frames(11);
  EXPECT_TRUE(reads("second"));
  say(ChannelType::WORLD, "third");
  app().frames(16);
  EXPECT_TRUE(reads("third"));
  EXPECT_EQ(widget("lineArea").children().size(), 1u);
  showUseItemPanel(make<GoodsInfo>(CategoryType::HP_DRUG_IDS[0]));  // the offer takes the place of the chat
  app().frames(1);
  EXPECT_FALSE(shown("chatList"));
  tap("close_btn");
  app().frames(1);
  EXPECT_TRUE(shown("chatList"));
  app().frames(605);
  EXPECT_FALSE(shown("chatList"));
  say(ChannelType::SPEAKER, "loud");
  app().frames(16);
  EXPECT_TRUE(shown("speakerPanel"));
  EXPECT_FALSE(shown("chatList"));
  bus().dispatch(GlobalEventType::scene_showChatPanel);
  EXPECT_FALSE(shown("chatBtn"));
}

TEST_F(MainMenuTest, AChatMessageDoesNotReplaceALoudspeakerOrANotice) {
  for (int channel : {ChannelType::SPEAKER, ChannelType::SYSTEM_NOTICE, ChannelType::WORLD})
    models::chatItemList->appendChatItem(make<ChatItemInfo>(channel, "words"));
  app().frames(16);
  EXPECT_TRUE(shown("speakerPanel"));
  EXPECT_TRUE(shown("lineArea"));
  EXPECT_TRUE(layers().tipContainer->find("marquee"));
}

TEST_F(MainMenuTest, AScrollingNoticeCoversNoButtonsOfAWindow) {
  app().frames(300);  // until no other message is shown
  models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::SYSTEM_NOTICE, "now"));
  app().frames(16);
  EXPECT_TRUE(shown("chatList")) << "the chat strip shows the notice, too";
  auto height = [] { return layers().tipContainer->at<Widget>("marquee").windowRect().y; };
  float over = height();
  globalManager.uiClickContainer->addItem(*make<PayPrePanel>());
  app().frames(1);
  EXPECT_LT(height(), 10);
  globalManager.tipsManager->tip("购买成功，获得的强化石已经放入背包");  // hides the notice, because the player waits for this message
  app().frames(1);
  EXPECT_FALSE(layers().tipContainer->find("marquee"));
  app().frames(260);
  EXPECT_TRUE(layers().tipContainer->find("marquee"));
  globalManager.uiClickContainer->top()->dispose();
  app().frames(1);
  EXPECT_EQ(height(), over);
}
