// Tests walking, fighting and revival by touch on the sandbox server, which adds a line to `complaints` for each invalid request.
#include "core/texts.h"
#include "hud/display.h"
#include "hud/install.h"
#include "net/install.h"
#include "tests/support/sandbox_client.h"
#include "tests/support/screen_test.h"
#include "tests/support/strike.h"
#include "world/install.h"

// Each test begins on a loaded map. The destructor compares the server's complaints with an empty
// list, so a test also fails if the client sent an invalid request along the way.
struct PlayTest : ScreenTest, SandboxClient {
  PlayTest() : ScreenTest({installNet, installWorld, installHud}) { EXPECT_TRUE(waitForMap()); }
  ~PlayTest() override { EXPECT_EQ(game.complaints.lines, std::vector<std::string>()); }
  // The hero's place is set on the server before the client asks for the map. The ASSERT leaves
  // this function alone, and the test that called it goes on.
  void enterField() {
    serverHero().place = {2300, 700};
    globalManager.sceneModule->gotoMap(1);
    ASSERT_TRUE(waitForMap());
  }
};

TEST_F(PlayTest, OneThumbWalksWhileTheOtherFights) {
  enterField();
  Point from = selfOnMap()->getPosition();
  finger.press(widget("padKnob").windowRect().centre() + Point{56, 0}, 1);
  runSeconds(2);
  EXPECT_GT(selfOnMap()->getPosition().x, from.x + 200);
  EXPECT_LT(std::abs(selfOnMap()->getPosition().y - from.y), 50);
  Point second = widget("skillBtn1").windowRect().centre();
  // Tapping the skill with the second finger must not end the steering of the first.
  finger.press(second, 2);
  finger.lift(2);
  EXPECT_NE(globalData.joystickDirection, Point{});
  finger.lift(1);
  EXPECT_TRUE(app().runUntil([&] { return !selfOnMap()->isWalking; }));
}

// The hero stands where enterField() puts him, so the level is what differs; without a loading
// bar, no change of map has begun.
TEST_F(PlayTest, AGateIsClosedBelowTheLevelOfItsMap) {
  serverHero().place = {2300, 700};
  globalManager.sceneModule->gotoMap(5);  // to a map for level 8
  EXPECT_FALSE(has("loadingBar"));
}

TEST_F(PlayTest, AKilledHeroIsRevivedAtTheRelivePoint) {
  enterField();
  // With one hit point left, the first blow that hurts is deadly.
  serverHero().hp = 1;
  auto& monster = serverHero().zone->monsters.begin()->second;
  strikeUntilHurt(game.world.fight, monster, serverHero(), 0);
  ASSERT_TRUE(app().runUntil([&] { return has("reliveBtn1"); }));
  app().runUntil([&] { return text("reliveBtn1") == texts("SceneRelivePanel.text3"); });  // until the count-down on the button has ended
  tap("reliveBtn1");
  ASSERT_TRUE(waitForMap());
  runSeconds(1);
  EXPECT_FALSE(has("reliveBtn1"));
  EXPECT_GT(widget("hpBar").percent(), 40);
}
