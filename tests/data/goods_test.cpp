/*
 * Fills small goods, forging and gem tables and checks how the shared goods list, its items and
 * the gem model react to server messages. The fixture sets a bag of 60 places and a player of
 * level 10; the tests then pass updates to the models and compare the raised events, the counts
 * and the values derived for an item. Many results also depend on the own player or the shared
 * clock, so these are set before the question is asked.
 */
#include "core/events/goods.h"

#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/gem_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "protocol/gems.h"
#include "protocol/items.h"
#include "tests/support/models.h"

using namespace GlobalEventType;
using Place = ItemPlaceUpdate::Slot;

class GoodsTest : public ModelTest {
 protected:
  enum { SWORD = 1, POTION = 2, BRIDLE = 3 };
  GoodsInfoList& goods = *models::goodsInfoList;

  GoodsTest() {
    readTexts("FurnaceAdvanceTemplateList.text2=完美\ncommon.btnlabel45=阶\ncommon.btnlabel68=星\n");
    selfInfo().baggageMaxCount = 60;
    selfInfo().level = 10;
    std::vector<GoodsTemplateInfo> rows(3);
    auto row = [&](int id, CategoryType::Category category, const char* name, int quality) -> GoodsTemplateInfo& {
      auto& item = rows[id - 1];
      item.templateId = id;
      item.categoryId = category;
      item.name = name;
      item.quality = quality;
      return item;
    };
    auto& sword = row(SWORD, CategoryType::WEAPON, "剑", 1);
    sword.needLevel = 10;
    sword.needCareer = BaseCareer{2};
    sword.regularPropertyList = {{PropertyType::NORMAL_ATTACK, 12}};
    auto& potion = row(POTION, CategoryType::REDINSTANT, "药", 0);
    potion.coolDown = 3000;
    potion.maxCount = 9;
    row(BRIDLE, CategoryType::FIVE_EQUIP, "缰", 3).property[0] = 7;
    fill(*allTemplates::goodsTemplateList, rows);
  }
  // The goods id equals the position, so a test can find an item by the same number either way.
  static Place filled(int position, int templateId = POTION, int count = 1, bool justGained = false) {
    return {position, true, justGained, {.goodsId = position, .templateId = templateId, .count = count, .position = position}};
  }
};

TEST_F(GoodsTest, RaisesOneEventForEachKindOfPlaceThatChanged) {
  // Writes one group per event, so the text shows the reported positions and also the order of the
  // events.
  struct Positions : Owner {
    std::string text;
    void add(char store, const std::vector<int>& list) {
      text += store;
      for (int position : list) text += " " + std::to_string(position);
      text += ';';
    }
    void bag(const std::vector<int>& list) { add('b', list); }
    void worn(const std::vector<int>& list) { add('w', list); }
    void box(const std::vector<int>& list) { add('x', list); }
    void gain(const Ref<GoodsInfo>& item) { add('+', {item->position}); }
  } positions;
  goods.addEventListener(playerInfo_goodsUpdate, &Positions::bag, &positions);
  goods.addEventListener(playerInfo_equipmentUpdate, &Positions::worn, &positions);
  goods.addEventListener(playerInfo_boxUpdate, &Positions::box, &positions);
  goods.addEventListener(playerInfo_goodsGain, &Positions::gain, &positions);

  goods.updateGoods({});
  Place moved = filled(36);
  moved.position = 35;  // ignored, because the item's own data say 36
  // Position 3 is worn, 36 and 45 lie in the bag, 1005 and 250 in boxes. An emptied place such as
  // 45 is reported like a filled one, and justGained adds the last event for 1005.
  goods.updateGoods({{filled(3, SWORD), moved, filled(1005, POTION, 1, 1), {45, false, 0, {}}, filled(250)}});
  EXPECT_EQ(positions.text, "b 36 45;w 3;x 1005 250;+ 1005;");
  EXPECT_FALSE(goods.getHasPos(selfInfo().baggageMaxCount));
  EXPECT_TRUE(goods.hasBox());
  // The second emptying of 36 must not free a place again; afterwards exactly the 60 places are
  // free.
  goods.updateGoods({{filled(36), {36, false, 0, {}}, {36, false, 0, {}}}});
  EXPECT_TRUE(goods.getHasPos(selfInfo().baggageMaxCount));
}

TEST_F(GoodsTest, CountsItemsAndTheRoomThatIsLeft) {
  ItemPlaceUpdate bag;
  // Positions 30 to 89 are all 60 places: 30 stacks of potions at even positions and 30 of swords
  // at odd ones, five items in each.
  for (int position = 30; position < 90; ++position) bag.slots.push_back(filled(position, position % 2 ? SWORD : POTION, 5));
  goods.updateGoods(bag);
  EXPECT_EQ(goods.getBaggageEmptyPlace(), -1);
  EXPECT_TRUE(goods.getHasPos(0));
  EXPECT_FALSE(goods.getHasPos(1));
  EXPECT_TRUE(goods.hasRoomFor(CategoryType::copperItem, 1000));
  EXPECT_FALSE(goods.hasRoomFor(SWORD)) << "swords do not stack";
  EXPECT_TRUE(goods.hasRoomFor(POTION, 120));
  EXPECT_FALSE(goods.hasRoomFor(POTION, 121)) << "30 stacks have room for 4 more each";
  EXPECT_EQ(goods.getGoodsCount(POTION), 150);
  // A repeated id counts once: 150 swords and 150 potions make 300, not 450.
  EXPECT_EQ(goods.getGoodsCountByIds({SWORD, POTION, POTION}), 300);
  EXPECT_EQ(goods.getGoodsByTempId(SWORD).front()->position, 31);
  EXPECT_EQ(goods.getItemByGoodsId(40)->position, 40);
  EXPECT_FALSE(goods.getItemByGoodsId(40, 41));
  auto shown = goods.getGoodsByPlace(44);
  clearAllData();
  EXPECT_EQ(goods.getHasPos(60), true);
  EXPECT_EQ(shown->getFullName(), "药");  // still readable, because a screen may show this item
}

TEST_F(GoodsTest, CombatPowerNameAndQualityFollowFromForging) {
  // A plain sword has 12 attack from its template and 88 from this row; 100 times 2.5 gives 250.
  // Strength 5 adds 10 attack, hence 275.
  fill(*allTemplates::equipStrengthLevelTemplateList, {{CategoryType::WEAPON, 10, {{PropertyType::NORMAL_ATTACK, 88}}}});
  fill(*allTemplates::strengthPropertyTemplateList, {{5, CategoryType::WEAPON, {{PropertyType::NORMAL_ATTACK, 10}}, {}}});
  fill(*allTemplates::furnaceAdvanceTemplateList, {{.stage = 2, .addPre = 10}});
  fill(*allTemplates::baoshiPlaceTemplateList, {{5, 1}});
  // HEARTH_POWER is worth half a point: 20 and 60 give 10 and 30 for the gems. The 50 of the pet
  // row gives 25, which is halved again to 12.5.
  fill(*allTemplates::baoshiTemplateList, {{1, 1, 0, {{PropertyType::HEARTH_POWER, 20}}}, {1, 2, 0, {{PropertyType::HEARTH_POWER, 60}}}});
  // The bridle refers to this row by its property[0] of 7, and the pet kind and the 2 then lead to
  // the row for stage 4.
  fill(*allTemplates::fiveEquipTemplateList, {{{.templateId = 7}, CompanionKind::pet, 2}});
  fill(*allTemplates::fiveEquipStageTemplateList, {{4, CompanionKind::pet, 2, {{PropertyType::HEARTH_POWER, 50}}}});

  struct Case {
    int templateId, strength, stage, gems;
    double score;
    const char* name;
    int quality;
  };
  // The sword's quality is its own 1 plus the stage, so stage 9 gives 10 even without a table row,
  // while the bridle keeps its 3. The 12.5 shows that halving for pets comes after any rounding.
  for (auto& [templateId, strength, stage, gems, score, name, quality] :
       std::initializer_list<Case>{{SWORD, 0, 0, 0, 250, "剑", 1},
                                   {SWORD, 5, 0, 0, 275, "剑+5", 1},
                                   {SWORD, 5, 2, 0, 302, "完美剑+5", 3},           // (110 + 11) * 2.5 = 302.5, rounded down
                                   {SWORD, 0, 0, 4, 250 + 30 + 10 + 10, "剑", 1},  // gems of the levels 2, 1 and 1
                                   {SWORD, 9, 9, 0, 250, "剑+9", 10},              // the tables have no row for these levels
                                   {BRIDLE, 0, 4, 0, 12.5, "二阶1星缰", 3},        // equipment of a pet counts half
                                   {POTION, 0, 0, 0, 0, "药", 0}}) {
    GoodsInfo item(templateId);
    // Gems are valued by their place, and the place table knows just 5; elsewhere the gem case
    // would lose its 50 points.
    item.position = 5;
    item.strengthLevel = strength;
    item.stage = stage;
    item.setBaoshiLevel(gems);
    item.resetScore();
    EXPECT_EQ(item.score, score) << name;
    EXPECT_EQ(item.getFullName(), name);
    EXPECT_EQ(item.getQuality(), quality) << name;
  }
}

TEST_F(GoodsTest, CanBeUsedBySuitablePlayersUntilItExpires) {
  auto& clock = *models::systemDateInfo;
  clock.syncSystemDate(1000);
  auto& player = selfInfo();
  player.career = Career{12};
  GoodsInfo sword(SWORD), potion(POTION), unknown(99);
  EXPECT_TRUE(sword.getCanUse());
  EXPECT_FALSE(unknown.getCanUse());
  player.level = 9;
  EXPECT_FALSE(sword.getCanUse());
  potion.vaildDate = ServerTime{999};
  EXPECT_TRUE(potion.outOfDate());
  EXPECT_FALSE(potion.getCanUse());

  EXPECT_FALSE(potion.getIsInCd());
  // The cooldown belongs to the category, so it also holds for this loose potion, which is in no
  // bag. It lasts 3000 ms from second 1000, which leaves 1000 ms at 1002 and none at 1004.
  goods.setGoodsCD(CategoryType::REDINSTANT);
  clock.syncSystemDate(1002);
  EXPECT_TRUE(potion.getIsInCd());
  EXPECT_EQ(potion.getCdTimeMS(), 1000);
  goods.clearAllData();  // logging out does not end the cooldown
  EXPECT_TRUE(potion.getIsInCd());
  clock.syncSystemDate(1004);
  EXPECT_FALSE(potion.getIsInCd());
  // The elapsed time is now negative, and merely testing whether it is below 3000 ms would keep
  // the potion blocked.
  clock.syncSystemDate(900);  // another server, whose clock is behind
  EXPECT_FALSE(potion.getIsInCd());
}

TEST_F(GoodsTest, GemsAreUpgradedInTurnAndCountForTheirPlace) {
  auto& gems = *models::baoshiInfo;
  fill(*allTemplates::baoshiPlaceTemplateList, {{5, 1}});
  fill(*allTemplates::baoshiTemplateList, {{1, 2, 0, {{PropertyType::HEARTH_POWER, 60}}}});
  fill(*allTemplates::baoshiAdditionTemplateList, {{1, {{PropertyType::NORMAL_ATTACK, 10}}}, {2, {{PropertyType::NORMAL_ATTACK, 40}}}});
  goods.updateGoods({{filled(5, SWORD)}});
  recordEvent(gems, playerInfo_baoshiUpgrade, "level");
  recordEvent(gems, playerInfo_baoshiExpUpdate, "exp");
  recordEvent(gems, playerInfo_baoshiUpdate, "update");

  // An entry holds index, experience and level. The fourth index is ignored, so the reported sum
  // is 100 + 50 + 9 = 159.
  gems.upgrade({5, {{1, 100, 2}, {2, 50, 2}, {3, 9, 1}, {4, 9, 9}}});
  EXPECT_EQ(takeRecorded(), "level, level, level, exp 159, update");
  EXPECT_EQ(goods.getGoodsByPlace(5)->getBaoshiLevel(1), 2);
  EXPECT_EQ(gems.getBaoshiInfoByPlace(5).getCanUpdateIndex(), 3);
  // The two gems of level 2 give 30 each. The table has no row for level 1, so the third adds
  // nothing.
  EXPECT_EQ(gems.fight, 60);
  gems.upgrade({77, {{1, 100, 2}}});
  EXPECT_EQ(takeRecorded(), "update");

  BaoshiList all;
  // The addition level is the lowest gem level over the ten places, so a single gem of level 1 at
  // place 3 holds it at 1.
  for (int place = 0; place < 10; ++place) all.equipment.push_back({place, {{1, 9, 2}, {2, 9, 2}, {3, 9, place == 3 ? 1 : 2}}});
  gems.updateAll(all);
  EXPECT_EQ(gems.getAdditionLevel(), 1);
  gems.upgrade({3, {{3, 9, 2}}});
  EXPECT_EQ(gems.getAdditionLevel(), 2);
  // The addition gives 40 attack times 2.5, and the three gems at place 5 give 30 each. The other
  // places have no place row and add nothing.
  EXPECT_EQ(gems.fight, 100 + 3 * 30);
}

TEST_F(GoodsTest, ASortThatOnlyMergesStacksCountsAsDone) {
  auto& bag = *models::goodsInfoList;
  bag.clearAllData();
  bag.updateGoods({{filled(30, 110101), filled(31, POTION, 5), filled(32, POTION, 3), filled(33, POTION)}});
  bag.startSorting();
  // Sorting ends when stacks change while the total stays the same. Here the potions drop from 9
  // to 8, so it goes on; then 5 and 3 become one stack of 8 and it is done.
  bag.updateGoods({{{33, false}}});
  EXPECT_TRUE(bag.isSorting()) << "the player has only drunk a potion";
  bag.updateGoods({{filled(31, POTION, 8), {32, false}}});
  EXPECT_FALSE(bag.isSorting());
}
