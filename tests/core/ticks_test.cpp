/*
 * Checks the tick manager and the countdown by moving time forward by hand instead of waiting. The
 * Ticks fixture has a manager of its own, and its tickers append their names to a shared string
 * that shows the order of calls. The Counts fixture advances the global ticks() and collects what
 * the countdown calls back in the same string.
 */
#include "core/ticks.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "core/count_down.h"

namespace {
std::string ticked;
int nominalFrames;

class Ticker : public Owner {
 public:
  explicit Ticker(char name, std::function<void()> act = {}) : name_(name), act_(std::move(act)) {}
  void tick(double, int frames) {
    ticked += name_;
    nominalFrames = frames;
    if (act_) act_();
  }

 private:
  char name_;
  std::function<void()> act_;
};

struct Ticks : testing::Test {
  std::string frame(int ms = 17) {
    ticked.clear();
    manager.enterFrame(manager.currentTime() + ms);
    return ticked;
  }
  void add(Ticker& ticker) { manager.addTick(&Ticker::tick, &ticker); }
  void remove(Ticker& ticker) { manager.removeTick(&Ticker::tick, &ticker); }
  TickManager manager;
  Ticker a{'a'}, b{'b'}, c{'c'};
};
}  // namespace

TEST_F(Ticks, ElapsedTimeIsPassedInNominalFrames) {
  add(a);
  // A tick is called even if no nominal frame has passed, as after 8 ms or 0 ms.
  for (auto [ms, expected] : {std::pair{17, 1}, {8, 0}, {100, 6}, {0, 0}}) {
    EXPECT_EQ(frame(ms), "a");
    EXPECT_EQ(nominalFrames, expected) << ms;
  }
}

TEST_F(Ticks, TheLatestRunsFirstAndTheListMayChangeMeanwhile) {
  Ticker once('1', [&] { remove(once); }), again('2', [&] {
    remove(again);
    add(again);
  });
  Ticker adds('+', [&] { add(c); }), removes('-', [&] { remove(a); });
  add(a);
  add(b);
  add(once);
  add(again);
  add(adds);
  add(removes);
  // '-' removes a before its turn, '+' adds c, which has to wait for the next frame, and '1'
  // removes itself. '2' removes and adds itself but keeps its place, so c comes first in the next
  // frame.
  EXPECT_EQ(frame(), "-+21b");
  EXPECT_EQ(frame(), "c-+2b");
  EXPECT_FALSE(manager.containTick(&Ticker::tick, &a));
  remove(c);
  add(c);
  EXPECT_EQ(frame(), "c-+2b");
}

TEST_F(Ticks, ADeadTargetIsDropped) {
  add(a);
  {
    Ticker gone('x');
    add(gone);
  }
  EXPECT_EQ(frame(), "a");
}

TEST_F(Ticks, WaitsRunOnceAndRepetitionsAtTheirInterval) {
  struct Waiting : Owner {
    void once() { calls += '1'; }
    void every() { calls += 'e'; }
    std::string calls;
  } waiting;
  auto pass = [&](int frames) {
    waiting.calls.clear();
    for (int i = 0; i < frames; ++i) frame();
    return waiting.calls;
  };
  auto gone = std::make_unique<Waiting>();
  manager.callAfter(1, &Waiting::once, gone.get());
  // The wait is still pending when its target dies, and the frames below must not call it.
  gone.reset();
  manager.callAfter(3, &Waiting::once, &waiting);
  EXPECT_EQ(pass(2), "");
  manager.callAfter(3, &Waiting::once, &waiting);  // begins again
  EXPECT_EQ(pass(2), "");
  // The restarted wait ends in the third frame after its start, which is the first of these four.
  EXPECT_EQ(pass(4), "1");
  manager.callEvery(2, &Waiting::every, &waiting);
  manager.callAfter(1, &Waiting::once, &waiting);
  // removeTick also cancels a wait that has not ended. Of the five frames below, the second and
  // the fourth bring the repetition.
  manager.removeTick(&Waiting::once, &waiting);
  EXPECT_EQ(pass(5), "ee");
  manager.removeTick(&Waiting::every, &waiting);
  EXPECT_EQ(pass(2), "");
}

namespace {
struct Counts : testing::Test {
  Counts() { ticked.clear(); }
  void advance(int ms) { ticks().enterFrame(ticks().currentTime() + ms); }
  void start(double seconds) {
    count.start(seconds, [](int left) { ticked += std::to_string(left) + " "; }, [] { ticked += "end "; });
  }
  CountDown count;
};
}  // namespace

TEST_F(Counts, CallsBackForEachWholeSecondAndAtTheEnd) {
  start(2.2);
  EXPECT_EQ(count.getLeftTime(), 3);
  // The time left is rounded up: 1.201 s gives 2, 0.202 s gives 1, and the third step passes the
  // end. The last two steps must add nothing.
  for (int i = 0; i < 5; ++i) advance(999);
  EXPECT_EQ(ticked, "2 1 0 end ");
}

TEST_F(Counts, ALateFrameSkipsSeconds) {
  start(5);
  advance(2500);
  EXPECT_EQ(ticked, "3 ");
}

TEST_F(Counts, StartingWithZeroStopsTheOldCount) {
  start(1);
  start(0);
  advance(3000);
  // Zero is reported at once, without "end", and the old count stays silent.
  EXPECT_EQ(ticked, "0 ");
}

TEST_F(Counts, ACallbackMayRestartOrDestroyTheCount) {
  count.start(1, [this](int) { start(2); }, [] { ticked += "old end "; });
  advance(1000);
  // The restarted count reports 1 here, and the end of the old one is not called.
  advance(1000);
  EXPECT_EQ(ticked, "1 ");
  auto own = std::make_unique<CountDown>();
  // The callback destroys the count that is calling it, so its end must not follow. The "0 end"
  // below comes from the other count, which still had a second left.
  own->start(1, [&](int) { own.reset(); }, [] { ticked += "dead end"; });
  advance(1000);
  EXPECT_EQ(own, nullptr);
  EXPECT_EQ(ticked, "1 0 end ");
}
