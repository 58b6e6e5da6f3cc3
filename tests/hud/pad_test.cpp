/*
 * Presses and drags a finger on the joystick and checks the direction it writes to globalData, the
 * place of the knob, and that letting go or hiding the controls sets the direction back to zero.
 */
#include "tests/hud/fake_world.h"

using PadTest = HudTest;

TEST_F(PadTest, TheFingerSetsTheDirection) {
  const Point middle = widget("padKnob").windowRect().centre();
  struct Case {
    const char* what;
    Point from, way;
  };
  // y grows upwards for the finger and downwards for the direction, so {0, 40} gives {0, -1}.
  // Small movements count as none; beyond them the direction has length 1 however far the finger
  // goes: {400, -300} is 500 long and gives {0.8, 0.6}, with the knob at {72, -54}.
  for (auto& [what, from, way] : {
           Case{"resting", {0, 0}, {0, 0}},
           Case{"trembling", {15, 5}, {0, 0}},
           Case{"up", {0, 40}, {0, -1}},
           Case{"left", {-50, 0}, {-1, 0}},
           Case{"far beyond the ring", {400, -300}, {0.8f, 0.6f}},
       }) {
    finger.press(middle);
    finger.move(middle + from);
    EXPECT_LT(distance(globalData.joystickDirection, way), 0.001f) << what;
    EXPECT_LT(distance(widget("padKnob").position(), Point{90 * way.x, -90 * way.y}), 0.1f) << what;
    finger.lift();
    EXPECT_EQ(globalData.joystickDirection, Point{}) << what;
  }
}

// While one thumb steers, the other one can tap. When a dialogue hides the controls, the hero stops.
TEST_F(PadTest, TheOtherThumbCanTapAndADialogueEndsTheWalk) {
  finger.press(widget("padKnob").windowRect().centre() + Point{0, 56}, 1);
  finger.press(widget("hangup_btn").windowRect().centre(), 2);
  finger.lift(2);
  EXPECT_EQ(globalData.joystickDirection, (Point{0, -1}));
  layers().updateNpcTalkVisible(false);
  app().runFrames(1);
  EXPECT_EQ(globalData.joystickDirection, Point{});
}
