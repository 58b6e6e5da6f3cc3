/*
 * Changes the hero, the target and the team, then reads what the portraits on the HUD display.
 * Changes arrive as messages from the fake server or are made directly on the models, and the
 * checks look at texts, bar percentages and whether widgets exist. Googletest builds a new fixture
 * for each test, but within a test the steps build on each other, because the display reacts to
 * the difference from the value before.
 */
#include "core/events/player.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/team_data.h"
#include "data/models.h"
#include "data/static/people/menu_type.h"
#include "engine/app/touches.h"
#include "protocol/hero.h"
#include "tests/hud/fake_world.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/menus/player_menu.h"

struct PortraitsTest : HudTest {
  SelfPlayerInfo& self = selfInfo();
  // The tip container may hold other nodes too. The cast yields null for those, so they are not
  // counted.
  int countRisingNumbers() {  // such as "+5"
    auto& tips = layers().tipContainer->children();
    return static_cast<int>(std::ranges::count_if(tips, [](auto& node) { return dynamic_cast<PlusNumberEffect*>(node.get()); }));
  }
  void hp(int value) { selfOnMap()->setCurrentHp(value); }
};

TEST_F(PortraitsTest, OnlyAHealShowsARisingNumber) {
  struct Case {
    int hp;
    bool gain;
  };
  // The order of the cases matters, since each value is compared with the one before: 700 to 900
  // is a heal, 900 to 0 a loss.
  for (auto& [value, gain] : {Case{700, false}, {900, true}, {0, false}, {500, false}}) {  // from 0 to 500 is a revival, not a heal
    // Gives the number of the previous case time to disappear; otherwise the one from 900 would
    // still be counted at 0.
    app().runFrames(40);
    hp(value);
    EXPECT_EQ(countRisingNumbers(), gain ? 1 : 0) << value;
  }
  app().runFrames(40);
  globalManager.uiClickContainer->addItem(*make<PopUp>(""));
  // A rise from 500 to 600 would count as a heal if no window were open.
  hp(600);
  EXPECT_EQ(countRisingNumbers(), 0) << "the number would cover the window";
  hp(500);
  EXPECT_EQ(widget("hpBar").percent(), 50);
}

TEST_F(PortraitsTest, MoneyIsShownInTenThousands) {
  struct Case {
    int bound;
    const char* text;
  };
  // From 10000 on the amount is divided by 10000 and has at most one decimal: 123456 gives 12.3. A
  // negative amount is shown as 0.
  for (auto& [bound, words] : {Case{9999, "9999"}, {10000, "1万"}, {123456, "12.3万"}, {-1, "0"}}) {
    // The label shows bindGold. Gold stays at 5, so a label that read the wrong field would fail.
    world.server.send(MessageType::UPDATE_SELF_MONEY, {.gold = 5, .bindGold = bound});
    EXPECT_EQ(text("copperLabel"), words);
  }
}

TEST_F(PortraitsTest, ABossLosesThreeBarsOneAfterTheOther) {
  world.addMonster(1, 2005, 1000);
  world.addMonster(2, 2001, 10);
  auto& monsters = sceneInfo().sceneMonsterList;
  sceneInfo().setCurrentSelectObjInfo(monsters.getMonster(1));
  struct Case {
    int hp;
    float first, second, third;
    const char* left;
  };
  // At 340 the second bar is empty but still counted, hence X2; one point less gives X1 while the
  // third bar is still full. At full health the first bar stands at 99, not 100.
  for (auto& [value, first, second, third, left] :
       {Case{1000, 99, 100, 100, "X3"}, {500, 0, 48, 100, "X2"}, {340, 0, 0, 100, "X2"}, {339, 0, 0, 100, "X1"}, {100, 0, 0, 30, "X1"}}) {
    monsters.getMonster(1)->setCurrentHp(value);
    EXPECT_EQ(widget("hpBar1").percent(), first) << value;
    EXPECT_EQ(widget("hpBar2").percent(), second) << value;
    EXPECT_EQ(widget("hpBar3").percent(), third) << value;
    EXPECT_EQ(text("numLabel"), left) << value;
  }
  sceneInfo().setCurrentSelectObjInfo(monsters.getMonster(2));  // an ordinary monster has no portrait
  EXPECT_FALSE(has("boss_Panel"));
}

TEST_F(PortraitsTest, TheNextHeroDoesNotKeepTheTeamFlag) {
  models::teamData->apply(TeamUpdate{.teamId = 5, .leaderId = FakeWorld::SELF});
  EXPECT_TRUE(isShown("leaderFlag"));
  // The model is emptied before the event, so that whoever handles the event finds no team.
  models::teamData->clearAllData();
  bus().dispatch(GlobalEventType::playerInfo_selfInfo);
  EXPECT_FALSE(isShown("leaderFlag"));
}

TEST_F(PortraitsTest, ATapOnAPortraitDoesNotMakeTheHeroWalk) {
  world.addMonster(1, 2005, 1000);
  sceneInfo().setCurrentSelectObjInfo(sceneInfo().sceneMonsterList.getMonster(1));
  for (auto label : {"hpLabel", "numLabel"})  // in the hero's portrait, in the boss's
    EXPECT_NE(touches().widgetAt(widget(label).windowRect().centre()), layers().mapContainer.get()) << label;
}

TEST_F(PortraitsTest, TheMenuOfTheTargetOpensAtItsPortrait) {
  globalData.serverList = {0};
  playerMenu().add(MenuType::friendHome, [](auto& player, int) { return player.level > 0; }, [](auto&) {});
  world.server.send(MessageType::MAP_USER_ADD, {{FakeWorld::playerRecord(8)}});
  sceneInfo().setCurrentSelectObjInfo(sceneInfo().scenePlayerList.getPlayer(8));
  // The searches below start from this node, so that they cannot find a widget of the same name in
  // another portrait.
  auto& portrait = *scene().find("normal_Panel")->parent()->parent();
  world.server.send(MessageType::UPDATE_PLAYER_LEVEL, {.userId = 8, .level = 31, .maxHP = 1000, .currentHP = 820});
  EXPECT_EQ(portrait.find<Widget>("levelLabel")->text(), "31");
  finger.tap(portrait.find<Widget>("headIcon")->windowRect().centre());
  EXPECT_GT(widget("operation" + std::to_string(MenuType::friendHome)).windowRect().y, app().windowSize().h / 2);
}
