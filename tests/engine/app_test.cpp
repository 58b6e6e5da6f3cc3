/*
 * Feeds made-up times to a FrameClock, and drives the app through a headless fixture that runs a
 * chosen number of frames. A frame goes through scheduled callbacks and scene actions, then the
 * calls queued for the end of that step, then the tick handlers. Callbacks belong to an owner and
 * stop with it.
 */
#include "engine/app/app.h"

#include "engine/app/frame_clock.h"
#include "engine/scene/widget.h"
#include "tests/support/headless.h"

namespace {
using AppTest = HeadlessTest;

TEST(FrameClock, SkipsDrawingsWhenLateAndStartsAnewAfterAGap) {
  FrameClock clock;
  clock.start(0);
  int64_t now = 0;
  auto isDrawnAfter = [&](int64_t elapsedUs) {
    now += elapsedUs;
    return clock.beginFrame(now);
  };
  EXPECT_TRUE(isDrawnAfter(16667));
  EXPECT_EQ(clock.frameMs(), 16);
  EXPECT_TRUE(isDrawnAfter(20000)) << "a frame that is a little late is drawn";
  EXPECT_EQ(clock.frameMs(), 33) << "the clock shows when the frame was due";
  EXPECT_TRUE(isDrawnAfter(20000));
  // At 96,667 us the fourth frame, due at 66,667, is 30,000 late. Each step of the loop below adds
  // one frame's length, so the clock stays that late: the drawing comes from the number of skips,
  // not from having caught up.
  EXPECT_FALSE(isDrawnAfter(40000));
  int skippedFrames = 1;
  while (skippedFrames < 100 && !isDrawnAfter(16667)) ++skippedFrames;
  EXPECT_EQ(skippedFrames, 4) << "then a frame is drawn, however late it is";
  int64_t before = clock.frameMs();
  EXPECT_TRUE(isDrawnAfter(3000000));
  EXPECT_GT(clock.frameMs(), before + 2900) << "the gap passes as one long interval";
  EXPECT_GT(clock.nextFrameUs(), now);
}

TEST_F(AppTest, TimeMovesByWholeMillisecondsAndStandsStillInAFrame) {
  std::vector<int64_t> times;
  app().onTick([&](int64_t ms) {
    EXPECT_EQ(ms, timeMs());
    times.push_back(ms);
  });
  app().runFrames(4);
  // Multiples of 1000/60 ms, rounded down: 16.7, 33.3, 50, 66.7. The sum is rounded, not the step,
  // so no error builds up.
  EXPECT_EQ(times, (std::vector<int64_t>{16, 33, 50, 66}));
}

struct RealTimeTest : HeadlessTest {
  RealTimeTest() : HeadlessTest({.virtualClock = false}) {}
};

TEST_F(RealTimeTest, RunsSixtyFramesASecondUntilItQuits) {
  int ticks = 0;
  int64_t from = timeMs();
  app().onTick([&](int64_t) {
    if (++ticks == 12) app().quit(3);
  });
  Stopwatch watch;
  EXPECT_EQ(app().run(), 3);
  EXPECT_GE(timeMs() - from, 199);
  EXPECT_GT(watch.ms(), 180);
}

TEST_F(AppTest, TheStepsOfAFrameRunInOrderAndEachEndsWithItsSoonCalls) {
  std::string log;
  Owner owner;
  app().runEveryFrame(owner, [&] {
    log += "schedule ";
    app().runAfterStep(owner, [&] {
      log += "soon ";
      app().runAfterStep(owner, [&] { log += "sooner "; });
    });
    // The log holds 9 characters here in the first frame and 42 in the second, so the callback
    // ends itself then. What it has queued still runs; the third frame has only its tick.
    return log.size() < 40;
  });
  scene().run(call([&] { log += "action "; }));
  app().onTick([&](int64_t) { log += "tick "; });
  app().runFrames(1);
  EXPECT_EQ(log, "schedule action soon sooner tick ");
  app().runFrames(2);
  EXPECT_EQ(log, "schedule action soon sooner tick schedule soon sooner tick tick ");
}

TEST_F(AppTest, CallbacksOfADisposedOwnerAreDropped) {
  auto node = make<Node>();
  int calls = 0;
  app().runEveryFrame(*node, [&] {
    ++calls;
    return true;
  });
  app().runFrames(2);
  // Due after the node is disposed; had it run, the count would be 102.
  app().runAfterStep(*node, [&] { calls += 100; });
  node->dispose();
  app().runFrames(2);
  EXPECT_EQ(calls, 2);
}

TEST_F(AppTest, ANewSceneReplacesTheOldOne) {
  Ref<Scene> before = app().scene(), next = make<Scene>();
  app().showScene(*next);
  EXPECT_TRUE(before->isDisposed());
  EXPECT_TRUE(next->onScene());
  EXPECT_EQ(next->size(), app().windowSize());
}
}  // namespace
