// Tests the stack of modal pop-ups, the slots that hold panels, and the question box.
#include <memory>

#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "engine/services/services.h"
#include "tests/support/screen_test.h"
#include "tests/support/self_state.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
// A bare pop-up that counts the taps beside it instead of closing, so that a test decides itself
// when it goes away. The number tells which open() call made it.
struct Box : PopUp {
  int page, outside = 0;
  explicit Box(int number = 0) : PopUp(""), page(number) {
    size(100, 60);
    touchable(true);
  }
  void hideFormClickContainer() override { ++outside; }
};
// Unlike a plain Box it goes away on a tap beside it and when scene_closeOtherPanel is dispatched.
// The override replaces the counting, so outside stays 0 here.
struct Menu : Box {
  Menu() { closeOnMapChange(); }
  void hideFormClickContainer() override { dispose(); }
};
}  // namespace

struct PopUpTest : ScreenTest, Owner {};

TEST_F(PopUpTest, OnlyTheTopmostPopUpReceivesTapsInsideAndOutside) {
  auto& stack = *globalManager.uiClickContainer;
  auto lower = make<Box>(), upper = make<Box>();
  stack.addItem(*lower);
  stack.addItem(*upper, {.centred = false, .dimmed = false});
  // Centred in a window of 960 by 640: (960 - 100) / 2 = 430 and (640 - 60) / 2 = 290.
  EXPECT_EQ(lower->position(), (Point{430, 290}));
  // The finger hits the lower box, but the upper one lies on top and gets this as a tap outside
  // itself.
  finger.tap(*lower);
  EXPECT_EQ(upper->outside, 1);
  upper->dispose();
  finger.tap(Point{5, 5});
  EXPECT_EQ(lower->outside, 1);
  lower->dispose();
  // The stack leaves its parent with the last pop-up, so an empty one does not stay over the
  // scene.
  EXPECT_FALSE(stack.parent());
}

TEST_F(PopUpTest, QuickTapsAreIgnoredOnlyInAFightOrOnPopUpsThatOpenByThemselves) {
  int answers = 0;
  SelfState hero;
  finger.hasTapGuard = true;
  for (auto state : {RoleState::fighting, RoleState::common}) {
    hero.setServerState(state);
    auto box = make<Box>();
    static_cast<Widget&>(*box).onTap([&] { ++answers; });
    globalManager.uiClickContainer->addItem(*box);  // outside a fight, a pop-up counts as opened by the player
    finger.tap(*box);
    // The bool counts as 0 or 1: the tap in the fight must add nothing, the later one exactly one.
    // This works only because the fight comes first.
    EXPECT_EQ(answers, state == RoleState::common);
    app().runFrames(20);
  }
  Alert::ask(*this, {.text = "?", .onOk = [&] { ++answers; }});
  // The count is already 1 here, so the first tap on the question must be ignored. After 20 frames
  // the second tap is accepted and makes it 2.
  for (int taps : {1, 2}) {
    finger.tap(widget("nomalBtn1"));
    EXPECT_EQ(answers, taps);
    app().runFrames(20);
  }
}

TEST_F(PopUpTest, EscapeClosesOneAtATimeAndDeclinesQuestions) {
  struct Window : PopUp {
    Window() : PopUp("moreIconsView") {}
  };
  PanelSlot<Window> lower, upper, overTheDisplay{onLayer(&ContainerManager::fixUIContainer)};
  PanelSlot<Menu> menu;
  // Escape closes in the reverse of this order: menu, upper, then the question asked in between,
  // lower, and last the panel in fixUIContainer.
  overTheDisplay.open();
  lower.open();
  upper.open();
  menu.open();
  finger.pressKey("escape");
  EXPECT_FALSE(menu);
  EXPECT_TRUE(upper);
  finger.pressKey("escape");
  EXPECT_FALSE(upper);
  EXPECT_TRUE(lower);
  bool declined = false;
  Alert::ask(*this, {.text = "?", .onCancel = [&] { declined = true; }});
  finger.pressKey("escape");
  EXPECT_TRUE(declined);
  EXPECT_TRUE(lower);
  finger.pressKey("escape");
  EXPECT_FALSE(lower);
  EXPECT_TRUE(overTheDisplay);
  finger.pressKey("escape");
  EXPECT_FALSE(overTheDisplay);
}

TEST_F(PopUpTest, TheScreenStaysDimmedWhileAnyPopUpAsksForIt) {
  auto& stack = *globalManager.uiClickContainer;
  // An empty stack gives -1, which keeps it apart from a shade that is there with opacity 0.
  auto shade = [&] { return stack.children().empty() ? -1 : widget("shade").opacity(); };
  auto plain = make<Box>(), dimmed = make<Box>(), above = make<Box>();
  stack.addItem(*plain, {.dimmed = false});
  EXPECT_EQ(shade(), 0);
  stack.addItem(*dimmed);
  // The topmost box asks for no shade, but the one beneath it still does, so the opacity stays 200
  // until that one is disposed.
  stack.addItem(*above, {.dimmed = false});
  EXPECT_EQ(shade(), 200);
  plain->dispose();
  EXPECT_EQ(shade(), 200);
  dimmed->dispose();
  EXPECT_EQ(shade(), 0);
}

TEST_F(PopUpTest, APopUpClosesWithItsScreenEvenDuringATapInIt) {
  struct Screen : Box {
    // Both slots are bound to the screen that holds them. The second sits behind a pointer so that
    // it can be destroyed while the screen lives on.
    ScreenPanelSlot<Box> box{*this};
    std::unique_ptr<ScreenPanelSlot<Box>> shortLived = std::make_unique<ScreenPanelSlot<Box>>(*this);
  };
  PanelSlot<Screen> screen;
  WeakRef<Box> box = screen.open().box.open();
  screen->shortLived.reset();  // a slot may be gone before its screen
  // Closing the screen destroys the box while its own tap handler is still running. The weak
  // reference then shows that the box is really gone.
  static_cast<Widget&>(*box).onTap([&] { screen.close(); });
  finger.tap(*box);
  EXPECT_FALSE(screen);
  EXPECT_FALSE(box);
}

TEST_F(PopUpTest, ASlotMakesAPanelOnceAndForgetsItWhenItCloses) {
  PanelSlot<Box> slot;
  EXPECT_EQ(slot.open(1).page, 1);
  EXPECT_EQ(slot.open(2).page, 1);  // the open panel stays
  EXPECT_EQ(slot.reopen(3).page, 3);
  slot->dispose();
  EXPECT_FALSE(slot);
  EXPECT_EQ(slot.open(4).page, 4);

  PanelSlot<Menu> menu{onLayer(&ContainerManager::panelContainer, {10, 20})};
  menu.open();
  EXPECT_EQ(menu->parent(), layers().panelContainer.get());
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);  // closes the menu, but not the box
  EXPECT_TRUE(slot);
  EXPECT_FALSE(menu);
  bus().dispatch(GlobalEventType::scene_reConnect);  // the log-out closes all pop-ups
  EXPECT_FALSE(slot);
}
