/*
 * Logs a prepared hero in and checks what the player models announce and derive afterwards. The
 * fixture builds one Login message; enterRole copies its values into the own player without
 * announcing them as gains, and later updates are compared with those values to raise events and
 * texts. The last tests use separate FigurePlayerInfo objects, whose pictures and camp posts
 * follow from a style message and the template tables.
 */
#include "core/events/player.h"

#include "core/events/guild.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/companions/companion_template.h"
#include "data/static/companions/drevo_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/world/monster_template.h"
#include "engine/services/services.h"
#include "protocol/account.h"
#include "protocol/hero.h"
#include "tests/support/models.h"

using namespace GlobalEventType;

class PlayerTest : public ModelTest {
 protected:
  SelfPlayerInfo& self = selfInfo();
  Login login;

  PlayerTest() {
    readTexts(
        "SelfPlayerInfo.text1=+\nSelfPlayerInfo.text2=exp\nSelfPlayerInfo.text3=honour\nSelfPlayerInfo.text4=prestige\n"
        "common.btnlabel58=gold\ncommon.btnlabel9=bound\ncommon.btnlabel67=copper\nPKmodeType.text1=mode %s\n");
    login.userId = 7;
    login.timeZone = 8;
    login.self.account = "12_anna_b";
    login.self.exp = 1000;
    login.self.money = {.gold = 100, .bindGold = 5, .copper = 9, .honour = 3};
    login.self.detail.titles.ids = {12, 400};
    auto& figure = login.self.detail.figure;
    figure.level = 35;
    figure.career = Career{12};
    figure.combat = 5000;
  }
  // The bridge is set globally, so one left in place would still receive the calls of the next
  // test.
  ~PlayerTest() override { useSdkBridge(nullptr); }
};

TEST_F(PlayerTest, LoggingInAnnouncesNoGains) {
  recordEvent(self, playerInfo_level, "level");
  recordEvent(bus(), playerInfo_selfInfo, "entered");
  // The second round proves that clearing leaves nothing behind: the level again goes from 0 to 35
  // without a level event, and the character object is a new one.
  for (int time = 0; time < 2; ++time) {
    Ref<CharacterInfo> before = self.characterInfo;
    enterRole(login);
    EXPECT_EQ(takeRecorded(), "entered");
    EXPECT_FALSE(before == self.characterInfo);
    // The account 12_anna_b is cut at its first underscore; the second one belongs to the name.
    EXPECT_EQ(self.shortAccount, "anna_b");
    EXPECT_EQ(self.level, 35);
    EXPECT_EQ(self.titleInfo.getCurrentTitleId(), 400);
    EXPECT_TRUE(self.gm);
    clearAllData();
    EXPECT_EQ(self.level, 0);
  }
}

TEST_F(PlayerTest, AnnouncesGainsButNoLosses) {
  enterRole(login);
  recordEvent(self, playerInfo_exp, "exp");
  recordEvent(self, playerInfo_honour, "honour");
  recordEvent(self, playerInfo_combat, "combat");
  recordEvent(self.moneyInfo, playerInfo_gold, "more gold");
  recordEvent(self.moneyInfo, playerInfo_money, "money");
  dropRecorded();
  // A gain of 199 raises the event without a text, while the next gain of 200 is also announced,
  // with the text before the event.
  self.updateExp(1199);
  EXPECT_EQ(takeRecorded(), "exp");
  self.updateExp(1399);
  EXPECT_EQ(takeRecorded(), "+[0xF000D6]200exp[-], exp");
  self.updateCombat(5100);
  self.updateCombat(4000);
  EXPECT_EQ(takeRecorded(), "fight 5000+100, combat, combat");

  struct Listener : Owner {
    MoneyInfo& money;
    int gold = 0;
    void recordGold() { gold = money.gold; }
  } listener{{}, self.moneyInfo};
  self.moneyInfo.addEventListener(playerInfo_gold, &Listener::recordGold, &listener);
  // Gold rises by 50 and honour by 1, and both are announced. Copper falls from 9 to 4, which
  // shows up just in the closing money event.
  self.moneyInfo.updateMoney({.gold = 150, .bindGold = 5, .copper = 4, .honour = 4});
  EXPECT_EQ(takeRecorded(), "+[0xfff35b]50gold[-], more gold, +[0xfff35b]1honour[-], honour, money");
  EXPECT_EQ(listener.gold, 100);  // the event is dispatched before the new amount is stored
  self.moneyInfo.updateMoney({.gold = 90, .bindGold = 5, .copper = 4, .honour = 4});
  EXPECT_EQ(takeRecorded(), "money");
}

TEST_F(PlayerTest, TheVipLevelFollowsFromTheTotalRecharge) {
  fill(*allTemplates::vipTemplateList, {{.level = 1, .recharge = 10}, {.level = 2, .recharge = 100, .weekAwardIndex = 4}});
  recordEvent(self, playerInfo_vip, "vip");
  recordEvent(self.moneyInfo, playerRechargeInfo_update, "paid");
  // The limits are inclusive: 99 reaches level 1, which needs 10, and exactly 100 reaches level 2.
  // The level is updated before the payment is announced.
  self.moneyInfo.updateCharge(99);
  self.moneyInfo.updateCharge(100);
  EXPECT_EQ(takeRecorded(), "vip, paid, vip, paid");
  EXPECT_EQ(self.vipLevel, 2);
  // The weekAwardIndex of level 2 is 4. In binary, 5 is 101 and contains this bit, while 3 is 011
  // and does not. Level 9 has no row and so no award.
  self.vipInfo.apply({.weekAwards = 5});
  EXPECT_TRUE(self.vipInfo.getIsAward(2));
  self.vipInfo.apply({.weekAwards = 3});
  EXPECT_FALSE(self.vipInfo.getIsAward(2));
  EXPECT_FALSE(self.vipInfo.getIsAward(9));
}

TEST_F(PlayerTest, ReportsLevelUpsToTheSdk) {
  TestSdkBridge& sdk = testSdkBridge();
  useSdkBridge(&sdk);
  sdk.calls.clear();
  enterRole(login);
  EXPECT_TRUE(sdk.calls.empty());
  self.setLevel(36);
  // This must stop the test on failure, because the next line reads the first call.
  ASSERT_EQ(sdk.calls.size(), 1u);
  EXPECT_NE(sdk.calls[0].find("levelChange"), std::string::npos);
}

TEST_F(PlayerTest, IsDrawnWithThePicturesOfItsAppearance) {
  fill(*allTemplates::goodsTemplateList, {{{.templateId = 1, .picPath = "2001"}}, {{.templateId = 2, .picPath = "3001"}}});
  fill(*allTemplates::godTemplateList, {{.templateId = 1, .picPath = "5000"}});
  fill(*allTemplates::wingTemplateList, {{.templateId = 1, .picPath = "6000"}});
  RiderTemplateInfo horse;
  horse.templateId = 1;
  horse.picPath = "4000";
  horse.picHeight = 210;
  fill(*allTemplates::riderTemplateList, {horse});
  fill(*allTemplates::monsterTemplateList, {{.monsterId = 9, .picPath = "102022"}});

  FigurePlayerInfo player;
  player.setCareer(Career{12});
  using enum CharacterInfo::Style;
  struct Case {
    std::vector<LookRecord::Style> styles;
    bool mounted;
    const char* pictures;
    int height;
  };
  // The layers are body, weapon, mount and wing. A cloth leaves the body picture of the career, a
  // fashion replaces it, and a god takes the weapon's layer, where 5000 becomes 5002 for this
  // career. The mount and its height of 210 count just while riding, an unknown weapon such as 77
  // leaves its layer empty, and a change replaces the whole figure, wing included.
  for (auto& [styles, mounted, pictures, height] :
       std::initializer_list<Case>{{{{cloth, 1}}, false, "120800,,,", 150},
                                   {{{cloth, 1}, {weapon, 1}, {god, 1}, {wing, 1}}, false, "120800,5002,,6000", 150},
                                   {{{weapon, 1}, {fashion, 2}, {rider, 1}}, false, "3001,2001,,", 150},
                                   {{{rider, 1}, {weapon, 77}}, true, "120800,,4000,", 210},
                                   {{{cloth, 1}, {change, 9}, {wing, 1}}, false, "102022,,,", 150}}) {
    player.setPlayerStyleBin({styles, {}, mounted});
    std::string shown;
    for (auto& layer : player.characterInfo->getPaths()) shown += layer.picture + ",";
    // An empty layer still adds its comma, so four layers give three separators once the last
    // comma is gone.
    shown.pop_back();
    EXPECT_EQ(shown, pictures);
    EXPECT_EQ(player.characterInfo->getRiderHeight(), height);
    EXPECT_EQ(&player.characterInfo->getDefaultAnima() == &AnimaInfoList::stand2, mounted);
  }
  // This relies on the last row of the loop, which left the player changed into the monster: the
  // key starts with 8, and with 1 for the ordinary look below.
  EXPECT_EQ(player.characterInfo->getSourceTypeValue("102022", "2"), "8_102022_2_");
  player.setPlayerStyleBin({{{cloth, 1}}, {}, false});
  EXPECT_EQ(player.characterInfo->getPaths()[0].path, "res/image/player/120800");
  EXPECT_EQ(player.characterInfo->getSourceTypeValue("120800", "6"), "1_120800_6_");
}

TEST_F(PlayerTest, CanHoldAPostInEachCamp) {
  fill(*allTemplates::drevoTemplate, {{.id = 2, .copyId = CopyId::MOBANG}, {.id = 8, .copyId = CopyId::SHENBANG}});
  FigurePlayerInfo player;
  recordEvent(player, playerInfo_drevoFlag, "post");
  recordEvent(player, league_idOrJobUpdate, "guild");
  // Post 2 belongs to the MOBANG copy and sets moId, 8 belongs to SHENBANG and sets shenId, and 99
  // has no row and is skipped. The second message brings the same posts, so it raises no further
  // event.
  player.setPlayerStyleBin({{}, {2, 8, 99}, false});
  player.setPlayerStyleBin({{}, {2, 8}, false});
  EXPECT_EQ(takeRecorded(), "post");
  EXPECT_EQ(player.shenId, 8);
  EXPECT_EQ(player.moId, 2);
  player.updateUniteId(0, GuildJob::member);
  EXPECT_EQ(takeRecorded(), "guild");
}
