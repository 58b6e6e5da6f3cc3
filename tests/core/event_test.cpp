/*
 * Checks the order in which a dispatcher calls its listeners, and what happens when they change
 * the list, stop the event or destroy objects while it runs. A Listener adds its name to the
 * global text, so one expected string shows who was called, in which order and how often. Removed
 * listeners matter until the next frame, which is why some tests move the clock on.
 */
#include "core/event.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>

#include "core/ticks.h"

namespace {
constexpr EventType<> PLAIN{1};
constexpr EventType<int> NUMBER{2};
constexpr EventType<std::string> SAME_NUMBER{2};

std::string calls;

class Listener : public Owner {
 public:
  explicit Listener(std::string name, std::function<void()> act = {}) : name_(std::move(name)), act_(std::move(act)) {}
  // The name is recorded before the action runs, so it stands in front of whatever the action
  // causes.
  void record() {
    calls += name_;
    if (act_) act_();
  }
  void recordNumber(int number) { calls += name_ + std::to_string(number); }
  void recordText(const std::string& text) { calls += name_ + text; }

 private:
  std::string name_;
  std::function<void()> act_;
};

struct Events : testing::Test {
  Events() { calls.clear(); }
  std::string raise() {
    calls.clear();
    dispatcher.dispatch(PLAIN);
    return calls;
  }
  void add(Listener& listener) { dispatcher.addEventListener(PLAIN, &Listener::record, &listener); }
  void remove(Listener& listener) { dispatcher.removeEventListener(PLAIN, &Listener::record, &listener); }
  // Moves the clock on by 17 ms, about one frame at 60 per second; the places of removed listeners
  // are given up then.
  void nextFrame() { ticks().enterFrame(ticks().currentTime() + 17); }
  // Declared before the listeners, so it is destroyed after them and is still there when they end.
  EventDispatcher dispatcher;
  Listener a{"a"}, b{"b"}, c{"c"};
};
}  // namespace

TEST_F(Events, TheNewestListenerIsCalledFirstAndEachOnce) {
  add(a);
  add(b);
  add(c);
  // The second add changes nothing: a is neither called twice nor moved to the front.
  add(a);
  EXPECT_EQ(raise(), "cba");
}

TEST_F(Events, ARemovedListenerKeepsItsPlaceUntilTheNextFrame) {
  add(a);
  add(b);
  add(c);
  remove(a);
  EXPECT_EQ(raise(), "cb");
  // Added again within the same frame, a gets its old place at the end. After a frame without it,
  // a counts as the newest and comes first.
  add(a);
  nextFrame();
  EXPECT_EQ(raise(), "cba");
  remove(a);
  nextFrame();
  add(a);
  EXPECT_EQ(raise(), "acb");
}

TEST_F(Events, ListenersMayChangeTheListThatIsRunning) {
  // The run goes from swaps back to a. Here a is removed before its turn and left out, b is added
  // again and called once in its old place, and late is heard only in the next run, where it is
  // the newest.
  Listener late("late"), adds("+", [&] { add(late); }), removes("-", [&] { remove(a); }), swaps("~", [&] {
    remove(b);
    add(b);
  });
  add(a);
  add(b);
  add(adds);
  add(removes);
  add(swaps);
  EXPECT_EQ(raise(), "~-+b");
  EXPECT_EQ(raise(), "late~-+b");
}

TEST_F(Events, AListenerMayStopTheEventForOlderListeners) {
  Listener stops("!", [&] { dispatcher.stopImmediately(); });
  add(a);
  add(stops);
  add(b);
  EXPECT_EQ(raise(), "b!");
  Listener nested("n", [&] { dispatcher.dispatch(NUMBER, 1); });  // only the innermost event is stopped
  add(nested);
  struct Stopper : Owner {
    EventDispatcher* from;
    void record() { from->stopImmediately(); }
  } stopper;
  stopper.from = &dispatcher;
  dispatcher.addEventListener(NUMBER, &Stopper::record, &stopper);
  // Stopping NUMBER leaves PLAIN running, so b and "!" still follow n. Only a is cut off, by "!".
  EXPECT_EQ(raise(), "nb!");
}

TEST_F(Events, ListenersReceiveTheDataOrOmitIt) {
  dispatcher.addEventListener(NUMBER, &Listener::record, &a);
  dispatcher.addEventListener(NUMBER, &Listener::recordNumber, &b);
  dispatcher.addEventListener(SAME_NUMBER, &Listener::recordText, &c);  // hears only texts, although NUMBER has the same number by mistake
  dispatcher.dispatch(NUMBER, 7);
  dispatcher.dispatch(SAME_NUMBER, "text");
  EXPECT_EQ(calls, "b7actext");
}

TEST_F(Events, ListenersAndDispatchersMayEndDuringAnEvent) {
  auto gone = std::make_unique<Listener>("gone");
  auto victim = std::make_unique<Listener>("victim");
  // Runs before the victim's turn, so a listener destroyed during the event must be passed over;
  // gone was destroyed before it.
  Listener kills("k", [&] { victim.reset(); });
  add(a);
  add(*gone);
  add(*victim);
  add(kills);
  gone.reset();
  EXPECT_EQ(raise(), "ka");

  auto owner = std::make_unique<EventDispatcher>();
  // Destroys the dispatcher from within its own event. The older listener a must then not be
  // called.
  Listener ends("e", [&] { owner.reset(); });
  owner->addEventListener(PLAIN, &Listener::record, &a);
  owner->addEventListener(PLAIN, &Listener::record, &ends);
  calls.clear();
  owner->dispatch(PLAIN);
  EXPECT_EQ(calls, "e");

  Listener disposes("d", [&] { dispatcher.dispose(); });
  add(disposes);
  EXPECT_EQ(raise(), "d");
  // After dispose, a new listener is not taken either, so nothing is recorded.
  add(b);
  EXPECT_EQ(raise(), "");
}
