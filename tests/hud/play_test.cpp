// Tests walking, fighting and revival by touch on the sandbox server, which adds a line to `complaints` for each invalid request.
#include "hud/display.h"
#include "hud/install.h"
#include "net/install.h"
#include "tests/support/in_world.h"
#include "tests/support/screen_test.h"
#include "world/install.h"

struct PlayTest : ScreenTest, InWorld {
  PlayTest() : ScreenTest({installNet, installWorld, installHud}) { EXPECT_TRUE(enter()); }
  ~PlayTest() override { EXPECT_EQ(game.complaints.lines, std::vector<std::string>()); }
  void toField() {
    hero().place = {2300, 700};
    globalManager.sceneModule->gotoMap(1);
    ASSERT_TRUE(enter());
  }
};

TEST_F(PlayTest, OneThumbWalksWhileTheOtherFights) {
  toField();
  Point from = self()->getPosition();
  finger.press({200, 144}, 1);
  app().frames(120);
  EXPECT_GT(self()->getPosition().x, from.x + 200);
  EXPECT_LT(std::abs(self()->getPosition().y - from.y), 50);
  Point second = widget("skillBtn1").windowRect().centre();
  finger.press(second, 2);
  finger.lift(2);
  EXPECT_NE(globalData.padWay, Point{});
  finger.lift(1);
  EXPECT_TRUE(app().until([&] { return !self()->isWalking; }));
}

TEST_F(PlayTest, AGateIsClosedBelowTheLevelOfItsMap) {
  hero().place = {2300, 700};
  globalManager.sceneModule->gotoMap(5);  // to a map for level 8
  EXPECT_FALSE(scene().find("loadingBar"));
}

TEST_F(PlayTest, AKilledHeroIsRevivedAtTheRelivePoint) {
  toField();
  hero().hp = 1;
  auto& monster = hero().field->monsters.begin()->second;
  while (hero().alive()) game.world.fight.strike(monster, {&hero()}, *sandbox::Fight::plainSkill(0), 1, hero().place);
  ASSERT_TRUE(app().until([&] { return scene().find("reliveBtn1"); }));
  app().frames(310);
  tap("reliveBtn1");
  ASSERT_TRUE(enter());
  app().frames(60);
  EXPECT_FALSE(scene().find("reliveBtn1"));
  EXPECT_GT(widget("hpBar").percent(), 40);
}
