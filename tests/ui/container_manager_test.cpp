/*
 * Checks the layers above the scene: the prompt after a lost connection, the busy overlay, and
 * what counts as an open window. The fixture listens to the two events of a reconnect and writes
 * them into `events`, so that their number and order can be compared.
 */
#include "ui/kit/windows/container_manager.h"

#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_click_container.h"

struct ContainerManagerTest : ScreenTest, Owner {
  std::string events;
  void cleared() { events += "clear "; }
  void reconnected() { events += "reconnect "; }
  ContainerManagerTest() {
    bus().addEventListener(GlobalEventType::global_clearAllData, &ContainerManagerTest::cleared, this);
    bus().addEventListener(GlobalEventType::global_reconnect, &ContainerManagerTest::reconnected, this);
  }
};

// The prompt must survive everything that happens while it is open: a second report with another
// text, the event that closes other panels, a new pop-up and a change of the loading panel. One
// tap must then be enough, with the old data cleared before the reconnect begins.
TEST_F(ContainerManagerTest, ALostConnectionOpensOnePromptThatReconnects) {
  auto result = make<PopUp>("");  // such as the result of a fight, which stays open when the map changes
  globalManager.uiClickContainer->addItem(*result);
  layers().showSourceLoadPanel();
  layers().setCheckDisconnect(true);
  app().runFrames(3);
  layers().showDisconnectPanel("the server's farewell");
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);  // as when an NPC begins to talk
  globalManager.uiClickContainer->addItem(*make<PopUp>(""));
  layers().hideSourceLoadPanel();
  layers().showSourceLoadPanel();  // as when the hero goes to another map
  app().runFrames(1);
  tap("nomalBtn1");
  EXPECT_EQ(events, "clear reconnect ");
  // A second prompt below the first one would still have this button.
  EXPECT_FALSE(has("nomalBtn1"));

  layers().setCheckDisconnect(true);  // the connection is lost again
  app().runFrames(1);
  EXPECT_TRUE(has("nomalBtn1"));
}

TEST_F(ContainerManagerTest, LayersComeBackInTheirPlace) {
  // Compares the nodes by address and order, so a layer that comes back at another depth is
  // noticed.
  auto order = [&] {
    std::vector<Node*> nodes;
    for (auto& node : scene().children()) nodes.push_back(node.get());
    return nodes;
  };
  auto before = order();
  layers().updateNpcTalkVisible(false);
  // The second call must change nothing: two layers are missing afterwards, and one call brings
  // them back.
  layers().updateNpcTalkVisible(false);
  EXPECT_EQ(order().size(), before.size() - 2);
  layers().updateNpcTalkVisible(true);
  EXPECT_EQ(order(), before);
}

TEST_F(ContainerManagerTest, TheBusyOverlayBlocksAllTouches) {
  Widget* free = finger.widgetAt({480, 320});
  layers().showLoginPanel();
  // Calls are not counted: after two calls to show the overlay, one call to hide it frees the
  // screen.
  layers().showLoginPanel();
  EXPECT_NE(finger.widgetAt({480, 320}), free);
  layers().hideLoginPanel();
  EXPECT_EQ(finger.widgetAt({480, 320}), free);
}

// The offer stays open during the whole loop. hasWindow() must still turn false whenever the other
// pop-up closes, and neither pop-up counts as a page.
TEST_F(ContainerManagerTest, PopUpsOnAnyLayerCountAsWindowsButItemOffersDoNot) {
  PanelSlot<PopUp> offer{onLayer(&ContainerManager::offerContainer)}, chat{onLayer(&ContainerManager::panelContainer)},
      vote{onLayer(&ContainerManager::tipContainer)};
  offer.open("");
  EXPECT_FALSE(layers().hasWindow());
  for (auto* window : {&chat, &vote}) {
    window->open("");
    EXPECT_TRUE(layers().hasWindow());
    EXPECT_FALSE(layers().hasPage());
    window->close();
    EXPECT_FALSE(layers().hasWindow());
  }
}

TEST(LoadingPicture, Looks) {
  checkScreenPicture("loading", {}, [] {
    layers().showSourceLoadPanel();
    layers().addSourceProgress(40);
  });
}
