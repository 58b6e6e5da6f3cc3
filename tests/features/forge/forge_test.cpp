/*
 * Tests strengthening, advancing, gems and the martial soul, mostly from a tap to the request it
 * causes. Equipment and materials are put into the player's goods by position, and putting
 * something at a used position replaces it. Repeated attempts form a loop of request, changed
 * goods and result, in which the result decides whether another request follows. Several tests
 * break that loop at different points and check that it stays stopped.
 */
#include "protocol/forge.h"

#include "core/events/guide.h"
#include "core/words.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/red_dots.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/gem_template.h"
#include "features/forge/forge_rules.h"
#include "features/forge/install.h"
#include "protocol/gems.h"
#include "tests/support/belongings.h"
#include "tests/support/game_data.h"
#include "tests/support/items.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {
constexpr int WEAPON = 5, CLOTHES = 1, BAG = GoodsInfoList::BAG;
}  // namespace

struct ForgeTest : BelongingsTest {
  ForgeTest() : BelongingsTest({installForge}) {}
  static void wearSword(int level, int luck = 0, int stage = 0) {
    putGoods({.templateId = LEVEL_20_SWORD, .strengthLevel = level, .count = 1, .position = WEAPON, .stage = stage, .strengthTimes = luck});
  }
  static void carry(int templateId, int count, int position = BAG) {
    putGoods({.templateId = templateId, .count = count, .position = position});
  }
  // The next try may follow after a pause, so 25 frames pass before looking. An empty return value
  // means that the repeating has stopped.
  std::optional<GoodsStrengthRequest> takeNextTry() {
    app().runFrames(25);
    return server.takeRequest(MessageType::GOODS_STRENGTH);
  }
  // The goods change before the result arrives, so the next try already sees the new luck.
  void reportFailure(int level, int luck) {
    wearSword(level, luck);
    server.send(MessageType::GOODS_STRENGTH, ForgeResult{false});
  }
};

TEST_F(ForgeTest, TabsAppearAtTheirLevelWithTheirRedDots) {
  selfInfo().level = 36;
  openPage(ForgePage::strengthen);
  EXPECT_FALSE(widget("forgeTab2").enabled());
  EXPECT_TRUE(widget("forgeTab3").enabled());
  EXPECT_FALSE(widget("forgeTab4").enabled());
  selfInfo().setLevel(56);
  redDots().set(PopType::baoshi, 1);
  EXPECT_TRUE(widget("forgeTab2").enabled());
  EXPECT_TRUE(widget("forgeTab2/dot").enabled());
  EXPECT_FALSE(widget("forgeTab1/dot").enabled());
}

TEST_F(ForgeTest, RepeatedAttemptsUseTheNextStackOfStonesAndStopAtTheNextLevel) {
  wearSword(3);
  carry(STRENGTH_STONE, 2);
  carry(STRENGTH_STONE, 50, BAG + 4);
  openPage(ForgePage::strengthen);
  EXPECT_EQ(text("nextScore"), "445");  // 130 + 4 * 12 attack, each worth 2.5
  tap("autoStrengthBtn");
  EXPECT_EQ(takeNextTry().value().stonePosition, BAG);
  // With the first stack gone, the next try has to use the stones at BAG + 4.
  removeGoods(BAG);
  reportFailure(3, 1);
  EXPECT_EQ(text("txtPb"), "1/4");
  EXPECT_EQ(takeNextTry().value().stonePosition, BAG + 4);
  wearSword(4);
  server.send(MessageType::GOODS_STRENGTH, ForgeResult{true});
  EXPECT_FALSE(takeNextTry());
  EXPECT_EQ(text("level"), "+4");
}

TEST_F(ForgeTest, RepeatedAttemptsStopWhenTheirResultCannotBeSeen) {
  // Each entry cuts an attempt off from its result. Without an answer the page must give up by
  // itself within 11 seconds. The other sword has the same template and place, so only its goodsId
  // tells it apart.
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"no answer", [this] { app().runUntil([&] { return text("autoStrengthBtn") == texts("EquipStrengthView.text9"); }, 11 * 60); }},
      {"another tab",
       [this] {
         tap("forgeTab4");
         tap("forgeTab1");
       }},
      {"another sword in its place", [] { putGoods({.goodsId = 7, .templateId = LEVEL_20_SWORD, .count = 1, .position = WEAPON}); }},
      {"a lost connection", [] { serverSocket().close(); }},
  };
  for (auto& [what, happen] : ends) {
    SCOPED_TRACE(what);
    wearSword(3);
    carry(STRENGTH_STONE, 50);
    openPage(ForgePage::strengthen);
    tap("autoStrengthBtn");
    ASSERT_TRUE(takeNextTry());
    happen();
    // A failure would normally lead to another try. Here it comes too late and must start nothing.
    server.send(MessageType::GOODS_STRENGTH, ForgeResult{false});
    EXPECT_FALSE(takeNextTry());
    EXPECT_EQ(text("autoStrengthBtn"), texts("EquipStrengthView.text9"));
  }
}

TEST_F(ForgeTest, MissingStonesAreBoughtOnlyWhenAskedAndAffordable) {
  wearSword(9);
  openPage(ForgePage::strengthen);
  tap("autoStrengthBtn");
  EXPECT_EQ(takeTip(), texts("EquipStrengthView.text12"));
  tap("autoBuyCheckbox");
  tap("autoStrengthBtn");
  EXPECT_EQ(takeTip(), texts(Word::notEnoughDiamonds));
  EXPECT_EQ(text("stonesPrice"), "每次25钻石");
  selfInfo().moneyInfo.bindGold = 100;
  tap("autoStrengthBtn");
  EXPECT_EQ(takeNextTry().value().stonePosition, GoodsStrengthRequest::BUY_STONES);
  reportFailure(9, 1);
  EXPECT_EQ(text("stonesPrice"), "每次25绑钻或钻石");
  // At +10 the ticked box no longer helps, and the tip is the one for missing stones.
  wearSword(10);
  tap("autoStrengthBtn");
  EXPECT_EQ(takeTip(), texts("EquipStrengthView.text12"));
}

TEST_F(ForgeTest, APieceWithEnoughStonesIsSelectedBeforeTheLuckiest) {
  wearSword(8, 5);
  putGoods({.templateId = LEVEL_20_ARMOUR, .strengthLevel = 1, .count = 1, .position = CLOTHES});
  openPage(ForgePage::strengthen);
  EXPECT_EQ(text("level"), "+8");
  EXPECT_FALSE(canStrengthenWeakest());
  // One stone is enough for the armour at +1 but not for the sword at +8, so the choice moves from
  // the luckier piece to the armour.
  carry(STRENGTH_STONE, 1);
  openPage(ForgePage::strengthen);
  EXPECT_EQ(text("level"), "+1");
  EXPECT_TRUE(canStrengthenWeakest());
  EXPECT_FALSE(canStrengthenStrongest());
}

TEST_F(ForgeTest, AdvancingRequiresStrengthMaterialAndCopper) {
  wearSword(1);
  openPage(ForgePage::advance);
  // The event counts places from 1, so WEAPON + 1 selects the weapon.
  bus().dispatch(GlobalEventType::newly_furnaceClick, WEAPON + 1);
  EXPECT_FALSE(widget("upBtn").touchable());
  wearSword(2);
  tap("upBtn");
  EXPECT_EQ(takeTip(), texts("EquipAdvancedView.text9"));
  carry(FIRE_ESSENCE, 2);
  EXPECT_EQ(text("material_cell/needLabel"), "2/2");
  // The price is 5000 copper, so one less is refused.
  selfInfo().moneyInfo.copper = 4999;
  tap("upBtn");
  EXPECT_EQ(takeTip(), texts("common.btnlabel12"));
  selfInfo().moneyInfo.copper = 5000;
  tap("upBtn");
  EXPECT_EQ(server.takeRequest(MessageType::GOODS_UP_STAGE).value().position, WEAPON);
  wearSword(10, 0, 3);
  EXPECT_EQ(text("prometLabel"), texts("EquipAdvancedView.text10"));
  openPage(ForgePage::strengthen);
  openPage(ForgePage::advance);
  EXPECT_EQ(text("prometLabel"), texts("EquipAdvancedView.none"));
}

TEST_F(ForgeTest, OneTapUpgradesAGemWithAsManyRequestsAsItNeeds) {
  carry(RUBY, 999);
  // The numbers follow from 10 points for each use, with the fraction dropped but at least one
  // use: 5 gives 1 and 25 gives 2. The 256 uses for 2560 are split, with at most 127 in one
  // request.
  const std::pair<int, std::vector<int>> cases[] = {{5, {1}}, {25, {2}}, {2560, {127, 127, 2}}};
  for (auto& [missing, expected] : cases) {
    fill(*allTemplates::baoshiExpTemplateList, {{1, missing, 1, 10}});
    openPage(ForgePage::gems);
    tap("oneKeyUpgradeBtn");
    std::vector<int> steps;
    while (auto request = server.takeRequest(MessageType::BAOSHI_UPGRADE)) steps.push_back(request->times);
    EXPECT_EQ(steps, expected);
  }
}

TEST_F(ForgeTest, GemsAreUpgradedInTurnAndExpiredMaterialDoesNotCount) {
  // Gem 1 is a level ahead, so the next upgrade goes to gem 2, the first of the lower ones.
  models::baoshiInfo->upgrade({WEAPON, {{1, 30, 2}, {2, 10, 1}, {3, 10, 1}}});
  models::systemDateInfo->syncSystemDate(2000);
  // The date 1000 lies before the clock's 2000, so these 9 rubies are ignored.
  putGoods({.templateId = RUBY, .count = 9, .position = BAG, .validDate = ServerTime{1000}});
  openPage(ForgePage::gems);
  tap("oneKeyUpgradeBtn");
  EXPECT_EQ(takeTip(), texts("EquipBaoshiView.text11"));
  EXPECT_FALSE(canUpgradeAnyGem());
  carry(RUBY, 2);
  EXPECT_EQ(text("txtPb"), "2/2");
  EXPECT_TRUE(canUpgradeAnyGem());
  tap("oneKeyUpgradeBtn");
  EXPECT_EQ(server.takeRequest(MessageType::BAOSHI_UPGRADE).value().gemNumber, 2);
}

TEST_F(ForgeTest, AfterAnUpgradeThePlaceWithMaterialIsSelected) {
  constexpr int ITS_PLACE = 6;
  // The new gem level and the emptied bag place can arrive in either order. Both must end at the
  // place that can use the sapphires.
  for (bool gemComesFirst : {true, false}) {
    models::baoshiInfo->clearAllData();
    carry(RUBY, 1);
    carry(SAPPHIRE, 50, BAG + 1);
    openPage(ForgePage::gems);
    tap("oneKeyUpgradeBtn");
    EXPECT_EQ(server.takeRequest(MessageType::BAOSHI_UPGRADE).value().equipmentSlot, WEAPON);
    if (!gemComesFirst) removeGoods(BAG);
    models::baoshiInfo->upgrade({WEAPON, {{1, 10, 1}}});
    if (gemComesFirst) removeGoods(BAG);
    tap("oneKeyUpgradeBtn");
    EXPECT_EQ(server.takeRequest(MessageType::BAOSHI_UPGRADE).value().equipmentSlot, ITS_PLACE) << gemComesFirst;
  }
}

TEST_F(ForgeTest, TheMartialSoulShowsEachPartInItsOwnTier) {
  struct Case {
    int level;
    const char *first, *sixth, *gainOfFirst;
  };
  openPage(ForgePage::martialSoul);
  // Eight levels make a tier, and within it the parts are raised in turn. At 5 the first part has
  // its 60 while the sixth still waits; at 8 the sixth has its 5. Level 240 is 30 tiers, so 30 *
  // 60 = 1800 and 30 * 5 = 150, with nothing more to gain.
  for (auto [level, first, sixth, gain] : {Case{0, "0", "0", "60"}, {5, "60", "0", ""}, {8, "60", "5", "60"}, {240, "1800", "150", ""}}) {
    server.send(MessageType::WUHUN_INFO, {level});
    EXPECT_EQ(text("info_label1_Copy0"), first);
    EXPECT_EQ(text("info_label6_Copy0"), sixth);
    EXPECT_EQ(text("plus_label1_Copy0"), gain);
  }
  EXPECT_EQ(text("level_tip"), texts("EquipWuhunView.text6"));
  EXPECT_FALSE(widget("auto_btn").touchable());
}

TEST_F(ForgeTest, RepeatedAttemptsAtTheSoulStopAtANewTierAndAtHighLevelsAfterEachSuccess) {
  struct Case {
    int from, to;
    bool cycle, goesOn;
  };
  // A failure at 3 and a success inside the tier both go on. 7 to 8 enters a new tier and stops.
  // 160 to 161 enters none, as 160 = 20 * 8 began it, but at that height a success stops the
  // attempts unless autocycle is ticked.
  for (auto [from, to, cycle, goesOn] :
       {Case{3, 3, false, true}, {3, 4, false, true}, {7, 8, false, false}, {160, 161, false, false}, {160, 161, true, true}}) {
    server.send(MessageType::WUHUN_INFO, {from});
    openPage(ForgePage::martialSoul);
    if (cycle) tap("autocycle");
    tap("auto_btn");
    app().runFrames(25);
    ASSERT_EQ(server.takeRequestCount(MessageType::WUHUN_UPDATE), 1);
    server.send(MessageType::WUHUN_INFO, {to, 10});
    app().runFrames(25);
    EXPECT_EQ(server.takeRequestCount(MessageType::WUHUN_UPDATE), goesOn ? 1 : 0) << from << " to " << to;
  }
}
