// Count-downs, rolling numbers and double taps, frame by frame.
#include "core/global_manager.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "tests/support/screen_test.h"
#include "ui/kit/controls/double_click_manager.h"
#include "ui/kit/palette.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/text/time_add_label.h"

using MotionTest = ScreenTest;

// The 65 frames are a little more than one second, so each label shows one second less than its
// start: 66 becomes 65. LongClock goes on counting hours past 24, so 90001 seconds become
// 25:00:00.
TEST_F(MotionTest, ACountDownShowsItsTimeAndTurnsRed) {
  struct Case {
    CountDownLabel::Type type;
    int seconds;
    const char* text;
  };
  for (const Case& each : std::initializer_list<Case>{{CountDownLabel::Seconds, 66, "65"},
                                                      {CountDownLabel::Clock, 86400, "23:59:59"},
                                                      {CountDownLabel::LongClock, 90001, "25:00:00"}}) {
    auto label = make<Label>();
    CountDownLabel count(*label, each.type);
    count.start(each.seconds);
    app().runFrames(65);
    EXPECT_EQ(label->text(), each.text);
  }
  auto label = make<Label>();
  bool ended = false;
  CountDownLabel count(*label, CountDownLabel::Seconds, 1);
  // The callback runs at the end of the three seconds, which 70 frames and two more seconds just
  // pass.
  count.start(3, [&] { ended = true; });
  app().runFrames(70);
  EXPECT_NE(label->tint(), palette::vermilion);
  runSeconds(2);
  EXPECT_EQ(label->tint(), palette::brightVermilion);
  EXPECT_TRUE(ended);
}

TEST_F(MotionTest, NumbersCountUpButDropAtOnce) {
  auto label = make<Label>();
  TimeAddLabel number(*label);
  number.setLabel(100);
  // The label is still empty right after setLabel(100), hence the leading space; two frames later
  // it shows 3, and after two more 7.
  std::string seen;
  for (int i = 0; i < 3; ++i) {
    seen += label->text() + " ";
    app().runFrames(2);
  }
  EXPECT_EQ(seen, " 3 7 ");
  runSeconds(1);
  EXPECT_EQ(label->text(), "100");
  // No frame runs before the next check, so a lower number must be shown at once.
  number.setLabel(40);
  EXPECT_EQ(label->text(), "40");
}

TEST_F(MotionTest, TellsDoubleTapsFromSingleOnes) {
  std::string seen;
  auto a = make<Widget>(), b = make<Widget>();
  // The callbacks run after this lambda has returned, so they copy the name.
  auto click = [&](Widget& cell, const std::string& name) {
    globalManager.doubleClickManager->addClick(cell, [&seen, name] { seen += name; }, [&seen, name] { seen += name + name + "!"; });
  };
  struct Case {
    bool same;
    int frames;
    const char* seen;
  };
  // 12 frames apart is a double tap and 24 is not; two cells never make one. A single tap has to
  // wait, or the first case would give "aaa!".
  for (const Case& each : std::initializer_list<Case>{{true, 12, "aa!"}, {true, 24, "aa"}, {false, 6, "ab"}}) {
    seen = "";
    click(*a, "a");
    app().runFrames(each.frames);
    click(each.same ? *a : *b, each.same ? "a" : "b");
    // Long enough for a waiting single tap to be reported.
    app().runFrames(30);
    EXPECT_EQ(seen, each.seen);
  }
}
