/*
 * Plays through the fixed controls of the main screen by tapping them: the menu row, the skill
 * bar, the world map, the PvP button, the chat strip and the scrolling notices. Results are read
 * from the widgets, from requests waiting at the fake server, and from tips, which the fixture
 * catches by taking the place of the notice display. Several of these elements compete for the
 * same space, so many tests check which one gives way and whether it comes back. Movement and
 * delays are counted in frames, 60 to a second.
 */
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
#include "hud/pay_pre_panel.h"
#include "hud/scroll_label.h"
#include "tests/hud/fake_world.h"
#include "ui/kit/text/rich_label.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/rules/item_offers.h"
#include "ui/tips/tips_manager.h"

// The fixture registers itself as the Notice and keeps the last tip in `lastTip`. The destructor
// has to unregister it, or a later tip would call an object that is gone.
struct MainMenuTest : HudTest, Notice, Owner {
  std::string lastTip;
  int openingCount = 0;
  explicit MainMenuTest(int level = 12, int map = FakeWorld::TOWN) : HudTest(level, map) { useNotice(this); }
  ~MainMenuTest() override { useNotice(nullptr); }
  void countOpening() { ++openingCount; }
  void showTip(std::string_view words) override { lastTip = words; }
  void showCombatChange(int64_t, int64_t) override {}
  // A row that has slid out still counts as shown, so the position decides: the right edge must
  // lie inside the window.
  bool isInSight(const char* name) { return isShown(name) && widget(name).windowRect().right() < app().windowSize().w; }
};

TEST_F(MainMenuTest, TheMenuRowSlidesInAndASecondTapReversesIt) {
  EXPECT_FALSE(isInSight("setupBtn"));
  tap("menuBtn");
  app().runFrames(30);
  EXPECT_TRUE(isInSight("setupBtn"));
  // The test runs no frames of its own between these two taps, so the second one meets a row that
  // is still on its way out and has to turn it round.
  tap("menuBtn");
  tap("click_btn");  // a tap on the player's portrait also moves the menu row
  app().runFrames(30);
  EXPECT_TRUE(isInSight("setupBtn"));
  bus().addEventListener(ModuleType::bag, &MainMenuTest::countOpening, this);
  tap("playerBtn");
  EXPECT_EQ(openingCount, 1);
}

// y grows upwards in the window, so the strip must begin at or above the upper edge of the icons.
// The chat button moves to the left border and must still work there.
TEST_F(MainMenuTest, TheChatMakesRoomForTheMenuRow) {
  models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::WORLD, "hello"));
  tap("menuBtn");
  app().runFrames(30);
  Rect icon = widget("setupBtn").windowRect();
  EXPECT_GE(widget("lineArea").windowRect().y, icon.y + icon.h);
  EXPECT_LT(widget("chatBtn").windowRect().right(), 100);
  bus().addEventListener(ModuleType::chat, &MainMenuTest::countOpening, this);
  tap("chatBtn");
  EXPECT_EQ(openingCount, 1);
}

// In each row exactly one of `skills` and `column` is true, because they share the corner. The
// town comes up twice to check that everything returns after a dungeon. The loop ends with copy
// -1, so the map entered after it is the plain field.
TEST_F(MainMenuTest, TheSkillBarAndTheMainColumnShareACorner) {
  struct Case {
    const char* what;
    int map, copy;
    bool skills, column, top, exit;
  };
  for (auto& [what, map, copy, skills, column, top, exit] :
       {Case{"town", FakeWorld::TOWN, -1, false, true, true, false}, Case{"field", FakeWorld::FIELD, -1, true, false, true, true},
        Case{"copy", FakeWorld::FIELD, 10002, true, false, false, true},
        Case{"town again", FakeWorld::TOWN, -1, false, true, true, false}}) {
    globalData.currentCopyId = copy;
    world.enterMap(map);
    EXPECT_EQ(isShown("skillBtn1"), skills) << what;
    EXPECT_EQ(isShown("menuBtn"), column) << what;
    EXPECT_EQ(isShown("welfareIcon"), top) << what;
    EXPECT_EQ(isShown("exitBtn"), exit) << what;
  }
  world.enterMap(FakeWorld::FIELD);
  tap("click_btn");  // in the field, a tap on the portrait switches between the skill bar and the menu
  EXPECT_TRUE(isShown("menuBtn"));
  EXPECT_FALSE(isShown("skillBtn1"));
}

// A place either sends a jump request, shows a tip or does nothing, as btn1 does. Both results are
// compared for each place, so a refusal that still sent a request would fail. The label must work
// like its button, and arriving on the other map must close the world map.
TEST_F(MainMenuTest, TheWorldMapLeadsToOtherMaps) {
  tap("mapBtn");
  struct Case {
    const char *place, *tip;
    int map;
  };
  for (auto& [place, tip, map] : {Case{"btn1", "", 0},
                                  {"btn2", "", FakeWorld::FIELD},
                                  {"nameLabel2", "", FakeWorld::FIELD},
                                  {"btn8", "56级后才能前往", 0},
                                  {"btn9", "尚未开放", 0}}) {
    // Otherwise the tip of the place before would be taken for this one's.
    lastTip.clear();
    tap(place);
    EXPECT_EQ(lastTip, tip) << place;
    auto jump = world.server.takeRequest(MessageType::JUMP_MAP);
    EXPECT_EQ(jump ? jump->mapId : 0, map) << place;
  }
  world.enterMap(FakeWorld::FIELD);
  EXPECT_FALSE(has("selfIcon"));
}

// The limits are tested at their edges: level 39 is refused and 40 accepted; 120 seconds after the
// last change PvP cannot be ended, but after 900 = 15 * 60 it can.
TEST_F(MainMenuTest, PvpBeginsAfterAQuestionAndEndsAfterFifteenMinutesAtTheEarliest) {
  auto& self = selfInfo();
  // Taps the button, agrees if a question comes up, and returns the mode asked for. The listener
  // lives for one call, so -1 means that this tap asked for nothing. Asking does not change the
  // mode, which is why the test sets it itself further down.
  auto requestedMode = [this] {
    struct Listener : Owner {
      int mode = -1;
      Listener() { bus().addEventListener(GlobalEventType::scene_changeMode, &Listener::recordMode, this); }
      void recordMode(int to) { mode = to; }
    } listener;
    tap("modeBtn");
    if (has("nomalBtn1")) tap("nomalBtn1");
    return listener.mode;
  };
  self.level = 39;
  EXPECT_EQ(requestedMode(), -1);
  EXPECT_EQ(lastTip, texts("PkBtn.text1"));
  self.level = 40;
  EXPECT_EQ(requestedMode(), PKmodeType::CLUB);
  self.setPKmode(PKmodeType::CLUB);
  EXPECT_EQ(text("modeLabel"), "PK");
  ServerTime now = serverTime();
  self.pvpChangeDate = now - 120;
  EXPECT_EQ(requestedMode(), -1);
  self.pvpChangeDate = now - 900;
  EXPECT_EQ(requestedMode(), PKmodeType::PEACE);
}

// New lines reach the strip with a short delay. `first` is 5 + 11 = 16 frames old when the strip
// is read, yet `second` must be the one on show. Older lines have to be removed, so one child
// remains. The limit of 11 * 60 frames leaves a second beyond the ten.
TEST_F(MainMenuTest, TheChatStripShowsTheLatestMessageForTenSeconds) {
  auto addMessage = [](int channel, const char* words) { models::chatItemList->appendChatItem(make<ChatItemInfo>(channel, words)); };
  auto isLatestShown = [this](const char* words) {
    auto& lines = widget("lineArea").children();
    return isShown("lineArea") && !lines.empty() && dynamic_cast<Widget&>(*lines.back()).text().find(words) != std::string::npos;
  };
  addMessage(ChannelType::WORLD, "first");
  app().runFrames(5);
  addMessage(ChannelType::WORLD, "second");
  app().runFrames(11);
  EXPECT_TRUE(isLatestShown("second"));
  addMessage(ChannelType::WORLD, "third");
  app().runFrames(16);
  EXPECT_TRUE(isLatestShown("third"));
  EXPECT_EQ(widget("lineArea").children().size(), 1u);
  showUseItemPanel(make<GoodsInfo>(CategoryType::HP_DRUG_IDS[0]));  // the offer takes the place of the chat
  app().runFrames(1);
  EXPECT_FALSE(isShown("chatList"));
  tap("close_btn");
  app().runFrames(1);
  EXPECT_TRUE(isShown("chatList"));
  EXPECT_TRUE(app().runUntil([&] { return !isShown("chatList"); }, 11 * 60));
  addMessage(ChannelType::SPEAKER, "loud");
  app().runFrames(16);
  EXPECT_TRUE(isShown("speakerPanel"));
  EXPECT_FALSE(isShown("chatList"));
  bus().dispatch(GlobalEventType::scene_showChatPanel);
  EXPECT_FALSE(isShown("chatBtn"));
}

// The three messages arrive together with the chat line last, and each has a place of its own: the
// speaker panel, the marquee and the strip.
TEST_F(MainMenuTest, AChatMessageDoesNotReplaceALoudspeakerOrANotice) {
  for (int channel : {ChannelType::SPEAKER, ChannelType::SYSTEM_NOTICE, ChannelType::WORLD})
    models::chatItemList->appendChatItem(make<ChatItemInfo>(channel, "words"));
  app().runFrames(16);
  EXPECT_TRUE(isShown("speakerPanel"));
  EXPECT_TRUE(isShown("lineArea"));
  EXPECT_TRUE(layers().tipContainer->find("marquee"));
}

TEST_F(MainMenuTest, AScrollingNoticeCoversNoButtonsOfAWindow) {
  runSeconds(5);  // until no other message is shown
  models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::SYSTEM_NOTICE, "now"));
  app().runFrames(16);
  EXPECT_TRUE(isShown("chatList")) << "the chat strip shows the notice, too";
  // Gives the lower edge of the notice, measured from the bottom of the window. Below 10 therefore
  // means that it has moved down to the border, out of the way of the open window; once that is
  // gone, it must return to exactly `over`.
  auto height = [] { return layers().tipContainer->at<Widget>("marquee").windowRect().y; };
  float over = height();
  globalManager.uiClickContainer->addItem(*make<PayPrePanel>());
  app().runFrames(1);
  EXPECT_LT(height(), 10);
  globalManager.tipsManager->showTip("购买成功，获得的强化石已经放入背包");  // hides the notice, because the player waits for this message
  app().runFrames(1);
  EXPECT_FALSE(layers().tipContainer->find("marquee"));
  EXPECT_TRUE(app().runUntil([] { return layers().tipContainer->find("marquee"); }));
  globalManager.uiClickContainer->top()->dispose();
  app().runFrames(1);
  EXPECT_EQ(height(), over);
}

TEST_F(MainMenuTest, ANoticeWaitsWhileItWouldCoverRedRingsOrAQuestion) {
  // Hides the fixture's isShown() on purpose and runs a frame first, because the notice appears
  // and disappears as frames pass. The same function serves as the condition for runUntil().
  auto isShown = [] {
    app().runFrames(1);
    return layers().tipContainer->find("marquee") != nullptr;
  };
  models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::SYSTEM_NOTICE, "now"));
  EXPECT_TRUE(app().runUntil(isShown));
  layers().showProgressBar(1000, BaseProgressBar::Ready, "");
  EXPECT_FALSE(isShown());
  layers().hideProgressBar(BaseProgressBar::Ready);
  EXPECT_TRUE(isShown());
  auto question = make<Widget>();
  layers().fixUIContainer->add(*question);
  layers().lowerRow.holdBackNews(*question);
  EXPECT_FALSE(isShown());
}

// The ten characters are taken to be 180 wide, so `beyond` is how far the line sticks out of the
// strip. A line that fits stands for 300 frames, or 5 seconds. With 100 beyond, the strip is 80
// wide and scrolling adds 50 frames, 2 units in each. The end is checked 2 frames before and 2
// after, and disposing the strip must not report it again.
TEST_F(MainMenuTest, AStripScrollsThroughItsLineOnceAndEnds) {
  struct {
    float beyond;
    int frames;
  } cases[] = {{-10, 300}, {0, 300}, {100, 300 + 50}};
  Owner owner;
  for (auto [beyond, frames] : cases) {
    int ends = 0;
    auto line = make<RichLabel>("一二三四五六七八九十", 2000);
    auto strip = make<ScrollLabel>(*line, Size{180 - beyond, 25}, owner, [&] { ++ends; });
    scene().add(*strip);
    app().runFrames(frames - 2);
    EXPECT_EQ(ends, 0) << beyond;
    app().runFrames(4);
    EXPECT_EQ(ends, 1) << beyond;
    strip->dispose();
    EXPECT_EQ(ends, 1);
  }
}
