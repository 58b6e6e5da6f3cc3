/*
 * Sends the presses, moves and taps of a simulated finger to a headless scene and checks which
 * widget hears them. Most tests use areas that append their name and a phase letter to one string,
 * and takeLog() empties it, so an expectation covers only what happened since the last one. Where
 * hasTapGuard is on, a tap is also judged by what has just changed on the screen, so the frames
 * run between two taps are part of the test.
 */
#include "engine/app/touches.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "tests/support/headless.h"

namespace {
struct Area : Layout {
  Area(Node& parent, Rect place, std::string& l) : log(l) {
    position(place.x, place.y);
    size(place.w, place.h);
    touchable(true);
    // The phase is the index into "BMEC", so the letters must keep the order of the enum. The name
    // is read at the time of the touch, which lets area() set it after construction.
    onTouch([this](const Touch& touch) { log += name() + "BMEC"[static_cast<int>(touch.phase)]; });
    parent.add(*this);
  }
  // A reference, so that several areas write into the fixture's string in the order in which they
  // are called.
  std::string& log;
};

class TouchTest : public HeadlessTest {
 protected:
  // The place is relative to the parent, or to the scene if none is given. Areas made later lie
  // above earlier ones, so the order of the calls matters.
  Ref<Area> area(const char* name, Rect place, Node* parent = nullptr) {
    auto made = make<Area>(parent ? *parent : scene(), place, log);
    made->name(name);
    return made;
  }
  std::string takeLog() { return std::exchange(log, {}); }
  std::string log;
};

TEST_F(TouchTest, TheTopmostWidgetTakesTheWholeTouch) {
  auto map = area("m", {0, 0, 960, 640}), button = area("b", {100, 100, 50, 50});
  finger.tap(*button);
  EXPECT_EQ(takeLog(), "bBbE");
  // The press hits the button, which covers 100 to 150; the move ends over the map, which must
  // still hear nothing.
  finger.press({110, 110});
  finger.move({400, 400});
  finger.lift();
  EXPECT_EQ(takeLog(), "bBbMbC") << "the widget keeps the touch, which is cancelled when the finger lifts outside";
  auto cover = area("c", {0, 0, 960, 640});
  finger.tap(*button);
  EXPECT_EQ(takeLog(), "cBcE");
  // An area that is not touchable lets the tap through to the map, although it still lies on top.
  cover->touchable(false);
  finger.tap({300, 300});
  EXPECT_EQ(takeLog(), "mBmE");
}

TEST_F(TouchTest, EachFingerHasItsOwnWidget) {
  auto pad = area("p", {0, 0, 100, 100}), skill = area("s", {800, 0, 100, 100});
  // Finger 1 stays down on the pad while the other finger taps, so the log shows both touches
  // interleaved.
  finger.press({50, 50}, 1);
  finger.tap(*skill);
  finger.move({60, 60}, 1);
  finger.lift(1);
  EXPECT_EQ(takeLog(), "pBsBsEpMpE");
}

TEST_F(TouchTest, AnInvisibleWidgetMayStillBeTouched) {
  // The child covers 110 to 130 on the screen, so a tap at (115, 115) lies in all three areas and
  // would go to the child if nothing were changed.
  auto below = area("b", {0, 0, 960, 640}), parent = area("p", {100, 100, 100, 100}), child = area("c", {10, 10, 20, 20}, parent.get());
  struct Case {
    std::function<void(bool)> change;
    std::string taker;
  };
  // Each change is undone after its tap, so the cases do not add up.
  for (auto& c : {Case{[&](bool on) { parent->enabled(!on); }, "b"}, Case{[&](bool on) { parent->visible(!on); }, "c"},
                  Case{[&](bool on) { parent->opacity(on ? 0 : 255); }, "c"}, Case{[&](bool on) { parent->touchable(!on); }, "c"},
                  Case{[&](bool on) { parent->scale(on ? 0.f : 1.f); }, "b"}, Case{[&](bool on) { child->touchable(!on); }, "p"},
                  Case{[&](bool on) {
                         // The child moves to 85 to 105 on the screen. The tap at x = 90 is inside
                         // it but left of the parent's edge at 100, where clipping cuts it off.
                         parent->clip(on);
                         child->x(on ? -15.f : 10.f);
                       },
                       "b"}}) {
    c.change(true);
    finger.tap(child->x() < 0 ? Point{90, 115} : Point{115, 115});
    EXPECT_EQ(takeLog(), c.taker + "B" + c.taker + "E");
    c.change(false);
  }
}

TEST_F(TouchTest, AWidgetThatDisappearsLosesItsTouch) {
  auto below = area("b", {0, 0, 960, 640});
  struct Case {
    std::function<void(Widget&)> change;
    std::string expectedLog;
  };
  // A disposed widget no longer hears the cancellation; after the other changes it does.
  for (auto& c : {Case{[](Widget& w) { w.detach(); }, "wBwC"}, Case{[](Widget& w) { w.enabled(false); }, "wBwC"},
                  Case{[](Widget& w) { w.touchable(false); }, "wBwC"}, Case{[](Widget& w) { w.dispose(); }, "wB"}}) {
    auto widget = area("w", {0, 0, 100, 100});
    // The finger is still down when the widget changes. The area below is then uncovered, but the
    // lift must not reach it.
    finger.press({50, 50});
    c.change(*widget);
    app().runFrames(1);
    finger.lift();
    EXPECT_EQ(takeLog(), c.expectedLog) << "the widget below hears nothing";
    widget->detach();
  }
}

TEST_F(TouchTest, AHandlerMayDisposeOfItsOwnPanel) {
  auto panel = make<Layout>();
  auto button = make<Button>();
  button->size(100, 50);
  panel->add(*button);
  scene().add(*panel);
  // A text of 100 characters is too long for the buffer inside a string object, so it has memory
  // of its own, which would be gone if dispose() destroyed the running handler.
  std::string text(100, 'x'), seen;
  button->onTap([held = panel, text, &seen] {  // a reference cycle until dispose()
    held->dispose();
    seen = text;
  });
  // From here on only the scene and the handler itself hold the panel, so dispose() releases it
  // while the handler is running.
  panel = {};
  finger.tap(*button);
  EXPECT_EQ(seen, text);
}

TEST_F(TouchTest, TheTouchAreaOfACheckBoxIncludesItsCaption) {
  auto box = make<CheckBox>();
  box->size(34, 34);
  box->position(100, 100);
  box->reach(80);
  scene().add(*box);
  // Each tap is compared with the state before it, since a hit leaves the box changed for the next
  // one. On the right the area must end between 190 and 210.
  for (auto [at, toggles] : {std::pair{Point{77, 123}, true}, {{190, 100}, true}, {{210, 100}, false}, {{100, 130}, false}}) {
    bool before = box->selected();
    finger.tap(at);
    EXPECT_EQ(box->selected() != before, toggles) << at.x << ' ' << at.y;
  }
}

TEST_F(TouchTest, ACheckBoxTogglesAfterItsHandler) {
  auto group = std::vector{make<CheckBox>(), make<CheckBox>()};
  std::vector<bool> changes;
  for (size_t i = 0; i < group.size(); ++i) {
    group[i]->size(30, 30);
    group[i]->position(100 + 100 * static_cast<float>(i), 100);
    group[i]->onTap([&] {
      // Clearing both boxes first makes them work like radio buttons, because the tapped one is
      // toggled on afterwards. The third tap hits a selected box, which is cleared and selected
      // again.
      for (auto& box : group) box->selected(false);
    });
    group[i]->onChange([&](bool on) { changes.push_back(on); });
    scene().add(*group[i]);
  }
  for (int tapped : {0, 1, 1}) {
    finger.tap(*group[tapped]);
    EXPECT_EQ(group[0]->selected(), tapped == 0);
    EXPECT_EQ(group[1]->selected(), tapped == 1);
  }
  // Three taps give three reports, each true: the handler's selected(false) is not reported as a
  // change.
  EXPECT_EQ(changes, std::vector<bool>(3, true));
  // A box disposed by its handler must not be toggled afterwards, so the number of changes stays
  // at 3.
  group[0]->onTap([&] { group[0]->dispose(); });
  finger.tap(*group[0]);
  EXPECT_EQ(changes.size(), 3u);
}

TEST_F(TouchTest, ALabelIsTouchedOnItsTextOnly) {
  auto label = make<Label>();
  label->text("链接");
  // The box is far wider than the two characters. Of the two taps below, one at the widget and one
  // at its position, only one may count.
  label->box(400, 0);
  label->position(500, 300);
  label->touchable(true);
  int taps = 0;
  label->onTap([&] { ++taps; });
  scene().add(*label);
  finger.tap(*label);
  finger.tap({500, 300});
  EXPECT_EQ(taps, 1);
}

TEST_F(TouchTest, TouchRoomEnlargesTheTouchAreaOfASmallWidget) {
  auto small = area("s", {100, 100, 10, 10});
  // This point is 5 outside the area, so the first tap is lost; the log holds just the one after
  // the enlargement.
  finger.tap({95, 95});
  small->minTouchSize(44, 44);
  finger.tap({95, 95});
  EXPECT_EQ(takeLog(), "sBsE");
}

TEST_F(TouchTest, AQuickSecondTapReachesOnlyTheWidgetOfTheFirst) {
  auto ground = area("g", {0, 0, 960, 640});
  auto row = [&](const char* player, float y) {
    auto made = make<Layout>();
    made->position(0, y);
    auto name = make<Label>();
    name->text(player);
    made->add(*name);
    scene().add(*made);
    // The area comes after the label, so children().back() finds it. The label tells one player's
    // row from another's.
    area("r", {0, 0, 200, 50}, made.get());
    return made;
  };
  auto button = make<Button>();
  button->size(200, 50);
  button->position(400, 525);
  scene().add(*button);
  button->onTap([&] { log += "b"; });

  Ref<Node> first, second;
  struct Case {
    const char* what;
    // The tap made right after the change must log the text in "quickly", and the one 20 frames
    // later the text in "later".
    std::function<void()> before, change;
    std::string quickly, later;
  };
  for (auto& c : {Case{"a window closes", [&] { first = row("A", 500); }, [&] { first->dispose(); }, "", "gBgE"},
                  Case{"a window opens", [] {}, [&] { first = row("A", 500); }, "", "rBrE"},
                  Case{"the next row moves up",
                       [&] {
                         first = row("A", 500);
                         second = row("B", 400);
                       },
                       [&] {
                         first->dispose();
                         second->y(500);
                       },
                       "", "rBrE"},
                  Case{"the same row is made anew", [&] { first = row("A", 500); },
                       [&] {
                         // The new row is another object with the same text at the same place, so
                         // the second tap must count; comparing objects would not do.
                         first->dispose();
                         second = row("A", 500);
                       },
                       "rBrE", "rBrE"},
                  Case{"the touched widget was invisible and appears",
                       [&] {
                         first = row("A", 500);
                         // An invisible area can be touched, so both taps hit the same widget. The
                         // quick one is still dropped, because the widget came into view in
                         // between.
                         first->children().back()->visible(false);
                       },
                       [&] { first->children().back()->visible(true); }, "", "rBrE"},
                  Case{"nothing", [] {}, [] {}, "gBgE", "gBgE"}}) {
    c.before();
    finger.tap({50, 525});
    app().runFrames(20);  // the change comes late, as on a slow connection
    c.change();
    log.clear();
    // On only for the taps being checked, so that the opening tap of the next pass is not judged
    // by this one.
    finger.hasTapGuard = true;
    finger.tap({55, 520});
    EXPECT_EQ(takeLog(), c.quickly) << c.what;
    app().runFrames(20);
    finger.tap({55, 520});
    EXPECT_EQ(takeLog(), c.later) << c.what;
    finger.hasTapGuard = false;
    // Some rows have been disposed by their case or an earlier pass, so dispose() must bear being
    // called again.
    for (auto& each : {first, second})
      if (each) each->dispose();
  }
  // A new caption drops the second tap, as the button now does something else; if only the number
  // in it changes, both taps count.
  for (auto [before, after, taps] : {std::tuple{"激活", "进阶", "b"}, {"升级1/9", "升级2/9", "bb"}}) {
    button->text(before);
    finger.tap(*button);
    button->text(after);
    finger.hasTapGuard = true;
    finger.tap(*button);
    finger.hasTapGuard = false;
    EXPECT_EQ(takeLog(), taps) << after;
  }
}

TEST_F(TouchTest, TouchesAreIgnoredWhereAWindowHasJustOpenedOrClosedByItself) {
  auto window = area("w", {100, 100, 300, 300}), inside = area("i", {200, 200, 50, 50}), beside = area("b", {500, 200, 50, 50});
  auto opens = area("o", {700, 200, 50, 50});
  opens->onTap([&] { touches().onWindowChange(*window); });
  finger.hasTapGuard = true;
  touches().onWindowChange(*window);
  finger.tap(*inside);
  finger.tap(*beside);
  EXPECT_EQ(takeLog(), "bBbE");
  app().runFrames(20);
  finger.tap(*opens);  // the player expects the window that this tap opens, so the next tap in it counts
  finger.tap(*inside);
  EXPECT_EQ(takeLog(), "oBoEiBiE");

  auto page = area("p", {0, 0, 900, 600});  // opens by itself where the player has just tapped
  // The longer wait still holds after 30 frames and is over after 60, whereas 20 were enough for
  // the default above.
  touches().onWindowChange(*page, Touches::LATE_TOUCH_MS);
  for (auto log : {"", "pBpE"}) {
    app().runFrames(30);
    finger.tap(Point{225, 225});
    EXPECT_EQ(takeLog(), log);
  }
}

TEST_F(TouchTest, TwoQuickTapsAtOnePlaceBuyOnceAndALaterTapBuysAgain) {
  auto buys = [] { return touches().acceptTap("a pill"); };
  finger.tap({50, 525});
  EXPECT_TRUE(buys());
  // Asked again with no time in between, so one purchase is accepted; 20 frames later the same key
  // is accepted again.
  EXPECT_FALSE(buys());
  app().runFrames(20);
  EXPECT_TRUE(buys());
  EXPECT_FALSE(buys());
}
}  // namespace
