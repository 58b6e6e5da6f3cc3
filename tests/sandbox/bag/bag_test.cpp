/*
 * Checks how goods enter and leave a hero's bag: as gifts, loot and potions. Goods come in through
 * the world's give or lie in the zone as drops first, while potions and gifts are used up by a
 * client's request or by a blow in a fight. Requests are handled when the clock moves, so the
 * tests advance it before they read the hero's items; direct calls into the world, the fight or
 * the bag act at once. The gear tests change the worn pieces in the hero's items first, because
 * what is given or dropped depends on them.
 */
#include "sandbox/bag/bag.h"

#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/tasks/task_ring_template.h"
#include "data/static/welfare/first_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/item_uses.h"
#include "protocol/items.h"
#include "protocol/system.h"
#include "sandbox/fight/fight.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/items.h"

namespace {

TEST_F(SmallWorldTest, PotionsTakenByHandShareACooldownAlsoSeveralAtOnce) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  // Returns how many potions the request really used up. Health is set to 1 each time, so a
  // refusal cannot come from a hero who needs no healing.
  auto drunk = [&](int count) {
    int carried = game.world.bag.count(player.hero, POTION);
    player.hp = 1;
    anna.send(MessageType::GOODS_BATCH_USE, {sandbox::Bag::FIRST_BAG_SLOT, count});
    clock.advance(100);
    return carried - game.world.bag.count(player.hero, POTION);
  };
  // One request for two potions is served in full; the cooldown starts after it and blocks the
  // next request.
  EXPECT_EQ(drunk(2), 2);
  EXPECT_EQ(drunk(2), 0);
  clock.advance(allTemplates::goodsTemplateList->getTemplate(POTION)->coolDown);
  EXPECT_EQ(drunk(1), 1);
}

TEST_F(SmallWorldTest, ABadlyWoundedHeroDrinksAPotion) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  auto& hare = game.world.openZone(MEADOW)->monsters.begin()->second;
  // Lets a hare strike the hero at the given health and returns how many potions the hero drank by
  // himself.
  auto drunkWhenStruckAt = [&](int hp) {
    int carried = game.world.bag.count(player.hero, POTION);
    player.hp = hp;
    game.world.fight.strike({hare, *sandbox::Fight::basicAttackOf(Career{0})}, {&player}, player.place);
    return carried - game.world.bag.count(player.hero, POTION);
  };
  int half = player.powers.maxHP / 2;
  // A blow at full health does not bring the hero low enough to drink.
  EXPECT_EQ(drunkWhenStruckAt(player.powers.maxHP), 0);
  player.hp = half;
  // Potions that the player takes by hand have a cooldown of their own.
  anna.send(MessageType::GOODS_BATCH_USE, {sandbox::Bag::FIRST_BAG_SLOT, 1});
  clock.advance(100);
  // The potion just taken by hand does not delay this one.
  EXPECT_EQ(drunkWhenStruckAt(half), 1);
  EXPECT_GT(player.hp, half);
  EXPECT_EQ(drunkWhenStruckAt(half), 0) << "the last potion is still cooling down";
  clock.advance(allTemplates::goodsTemplateList->getTemplate(POTION)->coolDown);
  EXPECT_EQ(drunkWhenStruckAt(half), 1);
}

TEST_F(SmallWorldHeroTest, WhatTheBagCannotHoldIsMailed) {
  // One slot is already taken and swords do not stack. With 50 slots, 51 swords are given, 49 fit,
  // and 2 go by mail.
  world.give(player, {{SWORD, player.hero.bagSize + 1}});
  EXPECT_EQ(world.countOwned(player.hero, SWORD), player.hero.bagSize - 1);
  EXPECT_NE(anna.expect(MessageType::SYS_MESS).text.find("邮件"), std::string::npos);
}

TEST_F(SmallWorldHeroTest, NeitherARefusedUseNorSortingTheBagLosesAnything) {
  world.give(player, {{SWORD, 3}, {POTION, 150}});
  auto goods = [&] { return std::pair(world.countOwned(player.hero, SWORD), world.countOwned(player.hero, POTION)); };
  auto before = goods();
  // At level 2 the hero may not put the sword on, so the request below is refused.
  player.level = player.hero.level = 2;
  anna.send(MessageType::GOODS_USE, {sandbox::Bag::FIRST_BAG_SLOT + 1});  // a sword
  anna.send(MessageType::ITEM_ARRANGE);
  clock.advance(100);
  EXPECT_EQ(goods(), before);
}

TEST_F(TrialServerTest, TheLastGiftOfAStackMakesRoomForItsContents) {
  auto& hero = world.player(anna.id)->hero;
  hero.items.clear();
  // With a single slot, filled by the gift itself, the contents fit only if the used gift leaves
  // the bag first.
  hero.bagSize = 1;
  world.give(*world.player(anna.id), {{TaskRingTemplateInfo::LOOP_GIFT, 1}});
  anna.send(MessageType::GOODS_USE, {sandbox::Bag::FIRST_BAG_SLOT});
  clock.advance(100);
  ASSERT_EQ(hero.items.size(), 1u);
  EXPECT_NE(hero.items.begin()->second.templateId, TaskRingTemplateInfo::LOOP_GIFT);
}

TEST_F(GameTablesTest, GivenGearIsForgedAsStatedAndNeverWorseThanTheWornPiece) {
  auto& worn = player.hero.items.at(CategoryType::getEquipPlace(CategoryType::WEAPON));
  auto given = [&](const sandbox::Goods& goods) {  // returns the template id and the forge level of the new item
    game.world.give(player, {goods[0]});
    // New items get rising ids, so the highest id belongs to the item just given.
    auto newest = std::ranges::max_element(player.hero.items, {}, [](auto& entry) { return entry.second.id; })->second;
    return std::pair(newest.templateId, newest.strengthLevel);
  };
  // For career 1 these are the weapons 110101 and 110102.
  int career = player.hero.career * 10000, better = career + 100101, best = career + 100102;
  auto firstGift = sandbox::goodsFor(player.hero, allTemplates::firstTemplateList->getTemplates()[0].item_list);
  EXPECT_EQ(given(firstGift), std::pair(best, 10));
  worn.strengthLevel = 7;
  // No forge level is stated here, so the new weapon gets one more than the worn one: 7 becomes 8.
  EXPECT_EQ(given({{better, 1}}), std::pair(better, 8));
  worn.templateId = 701200 + player.hero.career;  // worn gear of a higher level than the gift
  // The gift turns into the worn, higher piece, and the greater of the stated level 10 and the
  // worn level plus one counts: 7 gives 10, 12 gives 13.
  for (auto [strength, comes] : {std::pair{7, 10}, {12, 13}}) {
    worn.strengthLevel = strength;
    EXPECT_EQ(given(firstGift), std::pair(worn.templateId, comes));
  }
}

TEST_F(GameTablesTest, ABossDropsOnlyGearThatIsBetterThanTheWornOne) {
  player.level = player.hero.level = 70;
  auto& zone = *game.world.openZone(MapTemplateList::CITY_MAPID);
  MonsterTemplateInfo row;
  row.isBoss = true;
  sandbox::Monster boss;
  boss.row = &row;
  boss.level = 70;
  boss.zone = &zone;
  // Kills the boss twenty times, since drops depend on chance, and tells whether anything but
  // copper was left.
  auto leavesGear = [&] {
    zone.drops.clear();
    for (int kill = 0; kill < 20; ++kill) game.world.bag.dropLoot(zone, boss, player);
    return std::ranges::any_of(zone.drops, [](auto& drop) { return drop.second.templateId != CategoryType::copperItem; });
  };
  EXPECT_TRUE(leavesGear());
  // Puts on a piece of level 60 wherever the table has one, after which no drop can be an
  // improvement.
  for (auto& goods : allTemplates::goodsTemplateList->getTemplates())
    if (int place = CategoryType::getEquipPlace(goods.categoryId); place >= 0 && goods.needLevel == 60)
      player.hero.items[place] = {.id = place + 1, .templateId = goods.templateId, .count = 1};
  player.hero.items[CategoryType::getEquipPlace(CategoryType::FABAO)] = {.id = 99, .templateId = PAGODA, .count = 1};
  EXPECT_FALSE(leavesGear());
}

TEST_F(GameTablesTest, ANightOfFightingDoesNotFillTheBagWithPotions) {
  auto& zone = *game.world.openZone(MapTemplateList::CITY_MAPID);
  MonsterTemplateInfo row;
  sandbox::Monster wolf;
  wolf.row = &row;
  wolf.level = 1;
  wolf.zone = &zone;
  for (int kill = 0; kill < 2000; ++kill) {
    zone.drops.clear();
    game.world.bag.dropLoot(zone, wolf, player);
    // Picks up everything, so nothing but the bag's own count can stop the potions.
    for (auto& [id, drop] : zone.drops) game.world.give(player, {{drop.templateId, drop.count}});
  }
  // The exact number shows both that potions do drop and that they stop at 99.
  EXPECT_EQ(game.world.bag.count(player.hero, CategoryType::HP_DRUG_IDS[0]), 99);
}

}  // namespace
