#include <numbers>

#include "tests/hud/world_screen.h"

constexpr double PI = std::numbers::pi, RELEASED = 1000;

using PadTest = HudTest;

TEST_F(PadTest, TheFingerGivesTheWay) {
  struct Case {
    const char* what;
    Point from;
    double way;
    Point knob;
  };
  for (auto& [what, from, way, knob] : {
           Case{"resting", {0, 0}, RELEASED, {0, 0}},
           Case{"trembling", {15, 5}, RELEASED, {0, 0}},
           Case{"up", {0, 40}, PI / 2, {0, 90}},
           Case{"left", {-50, 0}, PI, {-90, 0}},
           Case{"far beyond the ring", {400, -400}, -PI / 4, {63.64f, -63.64f}},
       }) {
    finger.press({144, 144});
    finger.move(Point{144, 144} + from);
    EXPECT_NEAR(globalData.touchWalkValue, way, 1e-6) << what;
    EXPECT_NEAR(widget("padKnob").x(), knob.x, 0.01) << what;
    EXPECT_NEAR(widget("padKnob").y(), knob.y, 0.01) << what;
    finger.lift();
    EXPECT_EQ(globalData.touchWalkValue, RELEASED) << what;
  }
}

// A second thumb works while the first one walks; and when the display goes, for a talk, nobody walks on by himself.
TEST_F(PadTest, TheOtherThumbIsFreeAndATalkEndsTheWalk) {
  finger.press({144, 200}, 1);
  finger.press(widget("hangup_btn").windowRect().centre(), 2);
  finger.lift(2);
  EXPECT_NEAR(globalData.touchWalkValue, PI / 2, 1e-6);
  layers().updateNpcTalkVisible(false);
  app().frames(1);
  EXPECT_EQ(globalData.touchWalkValue, RELEASED);
}
