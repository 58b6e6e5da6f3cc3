/*
 * Checks the short messages over the scene: notices that rise and fade, captions, the count of the
 * combat power, and tooltips. A test sends messages through notice() or tips(), runs a set number
 * of frames and then looks for rich labels or drawn areas in the scene. Much of it is about room:
 * messages must not cover each other, a keypad, a question or a bar, and a notice without a place
 * waits or is dropped. The frame counts match the timing of the animations, so a change to their
 * length also changes what these tests must expect.
 */
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "data/model/hero/self_player_info.h"
#include "tests/support/screen_test.h"
#include "ui/kit/text/rich_label.h"
#include "ui/kit/windows/number_panel.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/tips/tips_manager.h"

struct TipsTest : ScreenTest {
  // Gives the labels in the order of the tree, for notices the oldest first. The pointers own
  // nothing and may dangle once frames have run, which is why tests call this again instead of
  // keeping the result.
  std::vector<RichLabel*> lines() {
    std::vector<RichLabel*> found;
    collect(scene(), found);
    return found;
  }
  TipsManager& tips() { return *globalManager.tipsManager; }

 private:
  static void collect(Node& node, std::vector<RichLabel*>& found) {
    for (auto& child : node.children()) {
      if (auto* label = dynamic_cast<RichLabel*>(child.get())) found.push_back(label);
      else collect(*child, found);
    }
  }
};

TEST_F(TipsTest, NoticesRiseAndFadeOut) {
  for (const char* text : {"one", "", "two", "three"}) notice().showTip(text);
  ASSERT_EQ(lines().size(), 3u);
  EXPECT_EQ(lines()[2]->text(), "three");
  // Two places apart at 30 points each: an older notice stands higher than the newer ones.
  EXPECT_EQ(lines()[0]->parent()->y() - lines()[2]->parent()->y(), 60);
  float low = lines()[0]->parent()->y();
  runSeconds(2);
  EXPECT_EQ(lines()[0]->parent()->y() - low, 89);
  // About half of the full 255, so after two seconds the notice is still readable but already
  // fading.
  EXPECT_EQ(lines()[0]->parent()->opacity(), 127);
  EXPECT_TRUE(app().runUntil([&] { return lines().empty(); }));
  globalData.isShowQuickTip = false;
  notice().showTip("silent");
  EXPECT_TRUE(lines().empty());
}

TEST_F(TipsTest, GainsMakeRoomForOtherNotices) {
  for (const char* text : {"10 copper", "20 copper", "30 copper", "40 copper"}) notice().showGain(text);
  for (const char* text : {"short of gold", "too late"}) notice().showTip(text);
  // Three notices fit at once. The two other texts took places from the gains, but this gain may
  // not push anything out, so it is not shown.
  notice().showGain("50 copper");
  std::string read;
  for (auto* line : lines()) read += line->text() + ";";
  EXPECT_EQ(read, "30 copper;short of gold;too late;");
  for (const char* text : {"too late", "refused"}) notice().showTip(text);
  EXPECT_EQ(lines().back()->text(), "refused") << "the new notice replaces one that repeats another";
}

TEST_F(TipsTest, TheOldestNoticeMakesRoomOnceThereWasTimeToReadIt) {
  for (const char* text : {"one", "two", "three"}) notice().showTip(text);
  // After these 40 frames the oldest notice may be replaced. In the next test five notices come at
  // once, and the last two have to wait instead.
  app().runFrames(40);
  notice().showTip("four");
  // A gain does not push out an older notice as "four" did, so "four" stays the last line.
  notice().showGain("copper");
  ASSERT_EQ(lines().size(), 3u);
  EXPECT_EQ(lines().front()->text(), "two");
  EXPECT_EQ(lines().back()->text(), "four");
}

TEST_F(TipsTest, NoticesThatFindNoRoomWaitForTheirTurn) {
  // Looks at visible notices only, since one can also be in the scene while it is hidden.
  auto visibleTexts = [this] {
    std::string all;
    for (auto* line : lines())
      if (line->parent()->visible()) all += line->text() + ";";
    return all;
  };
  for (const char* text : {"one", "two", "three", "four", "five"}) notice().showTip(text);
  app().runFrames(80);
  EXPECT_EQ(visibleTexts(), "one;two;three;");
  // The first three are gone by frame 100, and the two waiting ones have taken their places.
  app().runFrames(20);
  EXPECT_EQ(visibleTexts(), "four;five;");
  // "six" gets the third place beside "four" and "five", and "seven" has to wait. Dropping it
  // leaves three lines.
  for (const char* text : {"six", "seven"}) notice().showTip(text);
  bus().dispatch(GlobalEventType::scene_reConnect);
  EXPECT_EQ(lines().size(), 3u) << "waiting notices are dropped at the log-out";
}

TEST_F(TipsTest, NoticesNeitherOverlapNorLeaveTheWindowInALongFight) {
  for (int frame = 0; frame < 600; ++frame) {
    // Gains come every 20 frames and notices every 55, so they meet in changing order, and both at
    // once every 220 frames.
    if (frame % 20 == 0) notice().showGain("copper");
    if (frame % 55 == 0) notice().showTip("hit " + std::to_string(frame));
    for (size_t i = 0; i < lines().size(); ++i) {
      float y = lines()[i]->parent()->y();
      ASSERT_GE(y, 0) << frame;
      // The older notice stands higher, so the upper edge of each line must not pass the lower
      // edge of the one before it. One point is allowed.
      if (i > 0) ASSERT_LE(y + RichLabel::LINE_HEIGHT, lines()[i - 1]->parent()->y() + 1) << frame;
    }
    app().runFrames(1);
  }
}

TEST_F(TipsTest, AShortNoticeDoesNotCoverAnOpenKeypad) {
  selfInfo().level = 1;
  // Confirming opens another keypad from within the callback of the first, so the notice then has
  // to keep clear of the new one.
  NumberPanel::ask({.onConfirm = [](int) {
    NumberPanel::ask({});  // a second keypad, to buy the missing copper
    return std::string("铜币不足");
  }});
  // top() is read afresh on each call, so the second check measures against the keypad that is on
  // top by then.
  auto standsBeside = [this] {
    app().runFrames(30);
    return lines().back()->parent()->windowRect().intersection(globalManager.uiClickContainer->top()->windowRect()).empty();
  };
  notice().showTip("铜币不足");
  EXPECT_TRUE(standsBeside());
  tap("buyBtn");
  EXPECT_TRUE(standsBeside());
}

TEST_F(TipsTest, WhileAWindowIsOpenNoticesStandSideBySideAtTheLowerEdge) {
  // This notice is already rising when the keypad opens, and it too has to move to the lower edge.
  notice().showTip("以前");
  app().runFrames(30);
  NumberPanel::ask({});
  for (const char* text : {"获得强化石×5", "购买成功"}) notice().showTip(text);
  notice().showCombatChange(52000, 5000);
  for (int frames : {2, 98}) {  // at once, and when the gain stands beside the combat power
    app().runFrames(frames);
    std::vector<Rect> places{tips().fightChangeTip->drawnBounds()};
    for (auto* line : lines()) places.push_back(line->windowRect());
    // The combat power and three notices. With a missing one the checks of the places below would
    // prove too little.
    ASSERT_EQ(places.size(), 4u);
    for (size_t i = 0; i < places.size(); ++i) {
      EXPECT_GE(places[i].x, 0) << i;
      EXPECT_LE(places[i].right(), 960) << i;
      EXPECT_GT(places[i].y, -2) << i;
      // All four end below 35, which leaves no room for a second row, so they have to stand side
      // by side.
      EXPECT_LT(places[i].top(), 35) << i;
      for (size_t other = 0; other < i; ++other) EXPECT_TRUE(places[i].intersection(places[other]).empty()) << i << " on " << other;
    }
  }
  globalManager.uiClickContainer->top()->dispose();
  app().runFrames(1);
  // Once the window is closed, the notices stand above each other again, the oldest on top and the
  // newest at 280 or higher.
  for (size_t i = 0; i < 3; ++i) EXPECT_GE(lines()[i]->windowRect().y, i < 2 ? lines()[i + 1]->windowRect().top() - 1 : 280) << i;
}

TEST_F(TipsTest, ANoticeIsHiddenDuringTheLoadingScreen) {
  notice().showTip("one");
  layers().showSourceLoadPanel();
  // Much longer than a notice normally lasts. It is still there afterwards because its time does
  // not run while it is hidden.
  app().runFrames(200);
  ASSERT_EQ(lines().size(), 1u);
  EXPECT_FALSE(lines()[0]->parent()->visible());
  layers().hideSourceLoadPanel();
  app().runFrames(1);
  EXPECT_TRUE(lines()[0]->parent()->visible());
}

TEST_F(TipsTest, ANewNoticeStaysAfterTheLogOutBecauseItMayTellTheReason) {
  notice().showTip("won");
  // These frames make "won" old enough to go at the log-out, while "why" has only just appeared.
  // Entering the world then removes that one too.
  app().runFrames(40);
  notice().showTip("why");
  bus().dispatch(GlobalEventType::scene_reConnect);
  ASSERT_EQ(lines().size(), 1u);
  EXPECT_EQ(lines()[0]->text(), "why");
  bus().dispatch(GlobalEventType::scene_worldEntered);
  EXPECT_TRUE(lines().empty());
}

TEST_F(TipsTest, ANewCaptionReplacesTheOldOne) {
  tips().sceneWordTip.showText("first");
  runSeconds(2);
  tips().sceneWordTip.showText("second");
  // This is 290 frames after the first text. The second gets its full time from its own start, and
  // ends between 170 and 190 frames after it.
  app().runFrames(170);
  EXPECT_TRUE(scene().drawnBounds().contains({480, 146}));
  app().runFrames(20);
  EXPECT_FALSE(scene().drawnBounds().contains({480, 146}));
}

TEST_F(TipsTest, ACaptionStandsBelowTheCastBar) {
  tips().sceneWordTip.showText("boss");
  layers().showProgressBar(1000, BaseProgressBar::Ready, "ready");
  app().runFrames(1);
  // The newest child of the container is the caption. Its upper edge must stay under the lower
  // edge of the bar.
  auto& caption = *layers().tipContainer->children().back();
  EXPECT_LT(caption.drawnBounds().top(), layers().fixUIContainer->find("progressBar")->drawnBounds().y);
}

TEST_F(TipsTest, TheCombatPowerCountsUpAndPausesWhileItIsHidden) {
  auto& tip = *tips().fightChangeTip;
  notice().showCombatChange(1000, 50);
  app().runFrames(30);
  // Counts from 2000 up to 2000 + 1000 = 3000.
  notice().showCombatChange(2000, 1000);  // a further rise restarts the animation
  layers().updateNpcTalkVisible(false);
  // These frames are spent hidden and must not count. The number therefore still reads 2988 after
  // another 76 frames and reaches 3000 one frame later.
  app().runFrames(30);
  EXPECT_FALSE(tip.visible());
  layers().updateNpcTalkVisible(true);
  app().runFrames(76);
  auto power = [&] { return dynamic_cast<Widget&>(*tip.children()[0]->children()[1]).text(); };
  EXPECT_EQ(power(), "2988");
  app().runFrames(1);
  EXPECT_EQ(power(), "3000");
  runSeconds(4);
  EXPECT_FALSE(tip.enabled());
}

TEST_F(TipsTest, TheCombatPowerAppearsAboveAQuestionInsteadOfOverIt) {
  auto question = make<Widget>();
  question->size(400, 180);
  question->position(280, 90);
  layers().fixUIContainer->add(*question);
  // The question covers the heights from 90 to 270. While it stands there the combat power must
  // start at 270 or higher, and once it is gone the power returns to below 90.
  layers().lowerRow.holdBackNews(*question);
  notice().showCombatChange(1000, 50);
  app().runFrames(100);
  EXPECT_GE(tips().fightChangeTip->drawnBounds().y, 270);
  question->dispose();
  app().runFrames(1);
  EXPECT_LT(tips().fightChangeTip->drawnBounds().y, 90);
}

TEST_F(TipsTest, NoticesAboveAQuestionDoNotCoverEachOther) {
  auto question = make<Widget>();
  question->size(800, 180);
  question->position(80, 160);  // as in a window of 960x720 points
  layers().fixUIContainer->add(*question);
  layers().lowerRow.holdBackNews(*question);
  for (const char* text : {"one", "two", "three"}) notice().showTip(text);
  app().runFrames(1);
  // Each newer notice must end below the older one, with one point allowed. The lowest starts at
  // 340 or higher, the upper edge of the question: 160 + 180.
  for (int i : {1, 2}) EXPECT_GE(lines()[i - 1]->parent()->y() + 1, lines()[i]->parent()->y() + RichLabel::LINE_HEIGHT);
  EXPECT_GE(lines()[2]->parent()->y(), 340);
}

TEST_F(TipsTest, ACaptionNeverCoversTheCombatPower) {
  auto question = make<Widget>();
  question->size(400, 180);
  question->position(280, 70);
  layers().fixUIContainer->add(*question);
  layers().lowerRow.holdBackNews(*question);
  for (bool asks : {false, true}) {
    // The first round runs with the question hidden and the second with it visible, so both places
    // of the combat power are tested against the caption.
    question->visible(asks);
    notice().showCombatChange(52000, 500);
    app().runFrames(150);  // the gain stands above the power
    tips().sceneWordTip.showText("定身术使你不能动");
    Rect caption = layers().tipContainer->children().back()->drawnBounds();
    EXPECT_TRUE(caption.intersection(tips().fightChangeTip->drawnBounds()).empty()) << asks;
    // Lets the caption and the combat power run out, so that the second round starts with an empty
    // screen.
    runSeconds(4);
  }
}

TEST_F(TipsTest, TheCombatPowerStaysBelowTheBarOfABossThatIsAboutToStrike) {
  layers().showProgressBar(5000, BaseProgressBar::Ready, "");
  notice().showCombatChange(52000, 500);
  // By now the gain has joined the power, so the drawn area is measured with both parts.
  app().runFrames(150);
  EXPECT_LE(tips().fightChangeTip->drawnBounds().top(), 144);
}

TEST_F(TipsTest, OnlyOneTooltipIsOpenAndATapClosesIt) {
  tips().showString("first");
  tips().showString("second");
  // The replaced tooltip may need a frame to leave the scene.
  app().runFrames(1);
  ASSERT_EQ(lines().size(), 1u);
  EXPECT_EQ(lines()[0]->text(), "second");
  finger.tap(Point{480, 320});  // on the tooltip itself
  app().runFrames(1);
  EXPECT_TRUE(lines().empty());
  tips().showString("third");
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);
  EXPECT_TRUE(lines().empty());
}

// Shows the kinds of message together, among them a notice with colour and a face and one long
// enough to test the width.
TEST(TipsPicture, Notices) {
  checkScreenPicture("notices", {}, [] {
    notice().showTip("铜币不足");
    notice().showTip("获得 [0xF000D6]赤霄剑[-] #02");
    notice().showTip("你的队伍已经通过了本次副本，奖励将通过邮件发放，请在七天之内领取");
    notice().showCombatChange(52000, 50);
    globalManager.tipsManager->sceneWordTip.showText("妖王已在黑风谷现身");
    globalManager.tipsManager->showString(
        "[0xffca12]强化规则[-]\n强化等级越高，装备的属性加成越高。\n每次强化消耗 [0x34c1ec]铜币[-] 和强化石，失败不会降低等级。", 480);
  });
}
