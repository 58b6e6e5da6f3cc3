// Tests that combat power, worth and discounts in the data tables are true, and that gear, skills and pets work as described to players.
#include <cmath>
#include <map>

#include "core/split.h"
#include "data/static/activities/event_gift_template.h"
#include "data/static/activities/festival_template.h"
#include "data/static/activities/open_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/fabao_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/hero/title_template.h"
#include "data/static/table/table_loader.h"
#include "data/static/welfare/first_template.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/welfare/welfare_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "protocol/forge.h"
#include "protocol/items.h"
#include "sandbox/bag/bag.h"
#include "sandbox/companions/companions.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/gifts.h"
#include "sandbox/powers.h"
#include "tests/sandbox/fake_client.h"
#include "tests/support/items.h"

namespace {

// The price of one item in the store, in this currency; 0 if the store does not sell the item for this currency.
int64_t usualPrice(int64_t templateId, PayType::Type payType) {
  // This currency is not looked up in the shops; its price follows from the gold price. An item
  // for 30 gold counts as 60, and an item without a gold price stays at 0.
  if (payType == PayType::VIPSCORE) return 2 * usualPrice(templateId, PayType::GOLD);
  // The first match ends the search, so if both shops sell an item, the price in SHOP_STORE
  // counts.
  for (int shop : {ShopType::SHOP_STORE, ShopType::SHOP_FORGE})
    for (auto& tab : allTemplates::shopTemplateList->getShopList(shop)->shopList)
      for (auto& offer : tab.goods)
        if (offer.goodsTemplateId == templateId && offer.payType == payType) return offer.price;
  return 0;
}

// Adds the price of each entry times its count. An entry that is not sold for this currency adds
// nothing.
int64_t usualPrice(const Rewards& goods, PayType::Type payType) {
  int64_t sum = 0;
  for (auto& entry : goods) sum += usualPrice(entry.templateId, payType) * entry.count;
  return sum;
}

// The worth in gold.
int64_t worthOf(int64_t templateId) {
  // Gold is its own measure: each piece counts as 1, bound or not, without a look into the shops.
  if (templateId == CategoryType::goldItem || templateId == CategoryType::bindGoldItem) return 1;
  int64_t gold = usualPrice(templateId, PayType::GOLD);
  // The price in bound gold is used only if there is none in gold, and then it counts one to one.
  return gold ? gold : usualPrice(templateId, PayType::BINGDGOLD);
}
int64_t worthOf(const Rewards& goods) {
  int64_t sum = 0;
  for (auto& entry : goods) sum += worthOf(entry.templateId) * entry.count;
  return sum;
}

// The combat power gained from these cards. The first card unlocks a companion's costume, and the other cards add stars to the costume.
int64_t powerOfCards(const Rewards& goods) {
  // Looks for the first costume whose card is among the goods and works out the power for that
  // costume alone. Goods that are no such card are passed over.
  for (auto& look : allTemplates::huaxingTemplateList->getTemplates())
    for (auto& entry : goods) {
      if (entry.templateId != entryAt(look.itemList, 0).goodsTemplateId) continue;
      // One card is spent on unlocking the costume; only the rest can buy stars.
      int64_t power = look.fight, cardsLeft = entry.count - 1;
      for (int star = 1;; ++star) {
        auto* raised = allTemplates::huaXingStarTemplateList->getTemplate(look.type, look.id, star);
        // Climbs star by star until there is no further star or the cards run out. If the stars
        // cost 1, 2 and 3 cards, five cards leave four after unlocking, then three, then one, and
        // the result is the power of the second star.
        if (!raised || entryAt(raised->amountList, 0).count > cardsLeft) return power;
        cardsLeft -= entryAt(raised->amountList, 0).count;
        // A star's row states the whole power of the costume at that star, so the value replaces
        // the earlier one and is not added to it.
        power = raised->fightValue;
      }
    }
  return 0;
}

// Prizes of the weekly companion rankings. Prizes that are shown as figures state their combat power, all others their worth.
std::vector<const OpenTemplateInfo*> racePrizes(bool asFigures) {
  std::vector<const OpenTemplateInfo*> prizes;
  // Four numbers belong to a prize of this kind. The first one tells figures from other goods, and
  // callers read the stated value from the last one, shown(3).
  for (auto& row : allTemplates::openTemplateList->getTemplates())
    if (row.showList.size() == 4 && asFigures == (row.shown(0) > 0)) prizes.push_back(&row);
  return prizes;
}

class Promises : public testing::Test {
 protected:
  // A fatal failure in SetUp keeps the body of the test from running, so no test works with
  // missing tables.
  void SetUp() override { ASSERT_TRUE(loadTables()) << "build the target \"resources\", and start the test in the project's folder"; }
};

}  // namespace

TEST_F(Promises, StatedCombatPowerIsTheOneThatIsGiven) {
  std::map<std::string, std::pair<int64_t, int64_t>> stated;  // by name: the stated power and the given one
  for (auto& vip : allTemplates::vipTemplateList->getTemplates()) {
    auto* title = allTemplates::titleTemplateList->getTemplate(vip.titleId);
    auto* mount = allTemplates::huaxingTemplateList->getTemplate(2, 103);
    bool isHighestLevel = vip.level == allTemplates::vipTemplateList->maxLevel();
    // A level with a title gives the power of that title, and a level without one gives that of
    // its item.
    int64_t given = title ? title->fight : vip.itemFight();
    // The highest level states the power of the mount, whatever title or item it has, so this has
    // to come after the line above.
    if (isHighestLevel) given = mount->fight;
    stated["VIP " + std::to_string(vip.level)] = {vip.vipPanelFight, given};
  }
  // Treasures have no number of their own to compare; each one is held to 50, and the given power
  // is computed from its attributes.
  for (auto& treasure : allTemplates::fabaoTemplateList->getTemplates()) stated[treasure.name] = {50, combatPowerOf(treasure.propertys)};
  for (auto* pack : allTemplates::newServerGiftTemplateList->getTemplateList())
    stated["pack " + std::to_string(pack->templateId)] = {pack->fightCount, powerOfCards(pack->award_list)};
  for (auto* prize : racePrizes(true))
    stated["race " + std::to_string(prize->id)] = {prize->shown(3), powerOfCards(Rewards::ofAllCareers(prize->itemList))};
  // The pairs are collected first and compared here. EXPECT_EQ does not stop the test, so one run
  // names each row that is wrong.
  for (auto& [what, powers] : stated) EXPECT_EQ(powers.first, powers.second) << what;
}

TEST_F(Promises, StatedWorthFollowsFromTheStoresPrices) {
  std::map<std::string, std::pair<int64_t, int64_t>> stated;
  // Goods whose worth is 0 state nothing and are left out.
  for (auto& goods : allTemplates::goodsTemplateList->getTemplates())
    if (goods.worth()) stated[goods.name] = {goods.worth(), worthOf(goods.templateId)};
  for (auto& vip : allTemplates::vipTemplateList->getTemplates()) {
    int64_t worth = 0;
    // The worth of a level is the sum over the gifts shown for it, each multiplied by its count.
    for (auto& gift : vip.showAwardList) worth += worthOf(gift.goodsTemplateId) * gift.count;
    stated["VIP " + std::to_string(vip.level)] = {vip.totalWorth, worth};
  }
  for (auto* prize : racePrizes(false))
    stated["race " + std::to_string(prize->id)] = {prize->shown(3), worthOf(Rewards::ofAllCareers(prize->itemList))};
  // The stated numbers are written down here by type and rank. For type 4 the third prize is
  // entered as "merged servers 42" and must be worth 988. at(i) throws if the table has fewer
  // prizes than are listed.
  for (auto& [type, worths] : std::map<int, std::vector<int>>{{3, {4888, 2888, 1888}}, {4, {11888, 1888, 988}}})
    for (size_t i = 0; i < worths.size(); ++i)
      stated["merged servers " + std::to_string(type) + std::to_string(i)] = {
          worths[i], worthOf(allTemplates::combinedActiveTemplateList->getList(type).at(i)->awardList)};
  for (auto& [what, worths] : stated) EXPECT_EQ(worths.first, worths.second) << what;
}

TEST_F(Promises, DiscountsAreTakenFromTheStoresPrice) {
  // Checks one offer. Tenths from 1 to 9 state a discount, and other values promise nothing and
  // are skipped. The price follows from the usual price of all goods together: 8 tenths of 30 are
  // 24, and 7 tenths of 25 are 17.5, which llround turns into 18.
  auto check = [](std::string_view where, const Rewards& goods, PayType::Type payType, int64_t tenths, int64_t price) {
    if (tenths > 0 && tenths < 10)
      EXPECT_EQ(price, std::llround(static_cast<double>(usualPrice(goods, payType) * tenths) / 10)) << where << ' ' << goods[0].templateId;
  };
  for (auto& row : allTemplates::shopLimitTemplateList->getTemplates()) {
    auto& offer = row.offer;
    check("limited", {{offer.goodsTemplateId, 1}}, offer.payType, offer.priceOff, offer.price);
    // An old price is a promise only if it is above the present one; then it must be what the
    // shops really ask.
    if (offer.oldPrice > offer.price) EXPECT_EQ(offer.oldPrice, usualPrice(offer.goodsTemplateId, offer.payType)) << row.id;
  }
  // In this table and the next one, the flag of a row holds the tenths of the price.
  for (auto& row : allTemplates::mysticalShopTemplateList->getTemplates())
    check("mystical", Rewards::ofAllCareers(row.itemList), row.payType, row.flag, row.price);
  for (auto& row : allTemplates::vipMallTemplateList->getTemplates())
    check("mall", Rewards::ofAllCareers(row.itemList), row.payType, row.flag, row.price);
  for (auto& row : allTemplates::doubleElevenViewOneTemplateList->getTemplates())
    check("flash sale", row.award, PayType::GOLD, row.discount, row.price);
  for (auto& row : allTemplates::doubleElevenViewThreeTemplateList->getTemplates())
    for (auto& offer : row.itemList) check("festival", {{offer.templateId, offer.count}}, PayType::GOLD, offer.discount, offer.price);
  // A row holds several offers, which are numbered from 1.
  for (auto& row : allTemplates::doubleElevenViewTwoTemplateList->getTemplates())
    for (int number = 1; number <= DoubleElevenViewTwoTemplateInfo::GOODS; ++number) {
      auto offer = row.offer(number);
      // The old price covers the whole count of the offer, not a single piece.
      EXPECT_EQ(offer.oldPrice, usualPrice({{offer.templateId, offer.count}}, PayType::GOLD)) << "group buy " << offer.templateId;
      EXPECT_LT(offer.price, offer.oldPrice) << "group buy " << offer.templateId;
    }
}

TEST_F(Promises, GivenGearIsForgedAsStatedAndNeverWorseThanTheWornPiece) {
  sandbox::Sandbox game;
  Clock clock{game};
  auto login = FakeClient(clock).enter("anna", "安娜");
  auto& player = *game.world.players.at(login->userId);
  // A reference into the hero's items, so the changes below alter the piece that the hero wears
  // and thereby what the next gift is measured against.
  auto& worn = player.hero.items.at(CategoryType::getEquipPlace(CategoryType::WEAPON));
  auto given = [&](const sandbox::Goods& goods) {  // returns the template id and the forge level of the new item
    game.world.give(player, {goods[0]});
    // A later item has a higher id, so the highest id marks the piece that was just given,
    // wherever it was put.
    auto newest = std::ranges::max_element(player.hero.items, {}, [](auto& entry) { return entry.second.id; })->second;
    return std::pair(newest.templateId, newest.strengthLevel);
  };
  // For career 1 these are the templates 110101 and 110102.
  int career = player.hero.career * 10000, better = career + 100101, best = career + 100102;
  auto firstGift = sandbox::goodsFor(player.hero, allTemplates::firstTemplateList->getTemplates()[0].item_list);
  EXPECT_EQ(given(firstGift), std::pair(best, 10));
  worn.strengthLevel = 7;
  // The worn piece is forged to 7, so a plain gift comes one level above it, at 8, and not
  // unforged.
  EXPECT_EQ(given({{better, 1}}), std::pair(better, 8));
  worn.templateId = 701200 + player.hero.career;  // worn gear of a higher level than the gift
  // If the hero wears something of a higher level, the gift turns into another piece of the worn
  // kind. Its forge level is the stated 10 or one more than the worn piece has, whichever is
  // higher: 7 gives 10, and 12 gives 13.
  for (auto [strength, comes] : {std::pair{7, 10}, {12, 13}}) {
    worn.strengthLevel = strength;
    EXPECT_EQ(given(firstGift), std::pair(worn.templateId, comes));
  }
}

TEST_F(Promises, AWornPieceIsMeltedOnlyIntoOneOfAHigherKind) {
  sandbox::Sandbox game;
  Clock clock{game};
  FakeClient anna(clock);
  auto& player = *game.world.players.at(anna.enter("anna", "安娜")->userId);
  player.level = player.hero.level = 20;
  auto& items = player.hero.items;
  // For career 1 the kind is 110100. The hero wears 110101, and the new piece is either 110102,
  // one kind higher, or 110100, one kind lower.
  int place = CategoryType::getEquipPlace(CategoryType::WEAPON), kind = player.hero.career * 10000 + 100100;
  struct {
    int newKind, strength;
    bool oldIsKept;
  } cases[] = {{kind + 2, 7, false}, {kind, 2, true}};
  for (auto [newKind, strength, oldIsKept] : cases) {
    // Both slots are written anew in each round, because the round before has changed them.
    items[place] = {.id = 1, .templateId = kind + 1, .count = 1, .strengthLevel = 7};
    items[sandbox::Bag::FIRST_BAG_SLOT + 9] = {.id = 2, .templateId = newKind, .count = 1, .strengthLevel = 2};
    anna.send(MessageType::GOODS_FUSION, {sandbox::Bag::FIRST_BAG_SLOT + 9});
    clock.advance(100);
    EXPECT_EQ(std::pair(items[place].templateId, items[place].strengthLevel), std::pair(newKind, strength));
    // The new piece has left this slot in both cases, so anything found here is the old one.
    EXPECT_EQ(items.contains(sandbox::Bag::FIRST_BAG_SLOT + 9), oldIsKept);
  }
}

TEST_F(Promises, TheSmithBuysOnlyTheStonesThatAreMissing) {
  sandbox::Sandbox game;
  Clock clock{game};
  FakeClient anna(clock);
  auto& player = *game.world.players.at(anna.enter("anna", "安娜")->userId);
  // The gold is noted before the purchase, so that only the cost of the missing stone can make the
  // difference.
  int place = CategoryType::getEquipPlace(CategoryType::WEAPON), gold = player.hero.gold;
  player.hero.items.at(place).strengthLevel = 4;  // the next step needs three stones
  // Two of the three stones are in the bag and the copper pays for the forging, so exactly one
  // stone is left to buy.
  game.world.give(player, {{STRENGTH_STONE, 2}, sandbox::copper(1000)});
  anna.send(MessageType::GOODS_STRENGTH, {place, GoodsStrengthRequest::BUY_STONES});
  // Waits for the answer, because the purchase has been made only when the request has been
  // handled.
  anna.expect(MessageType::GOODS_STRENGTH);
  // If the smith ignored the stones in the bag, the gold would fall by three times this amount.
  EXPECT_EQ(player.hero.gold, gold - worthOf(STRENGTH_STONE));
}

TEST_F(Promises, ABossDropsOnlyGearThatIsBetterThanTheWornOne) {
  sandbox::Sandbox game;
  Clock clock{game};
  auto& player = *game.world.players.at(FakeClient(clock).enter("anna", "安娜")->userId);
  player.level = player.hero.level = 70;
  auto& zone = *game.world.openZone(MapTemplateList::CITY_MAPID);
  MonsterTemplateInfo row;
  // The boss is built by hand and not spawned, with just the fields set that are needed here. It
  // points to the row and the zone, which therefore have to outlive the calls of dropLoot.
  row.isBoss = true;
  sandbox::Monster boss;
  boss.row = &row;
  boss.level = 70;
  boss.zone = &zone;
  // Loot depends on chance, so twenty kills are made before looking. Old drops are cleared first,
  // and anything that is not copper counts as gear.
  auto leavesGear = [&] {
    zone.drops.clear();
    for (int kill = 0; kill < 20; ++kill) game.world.bag.dropLoot(zone, boss, player);
    return std::ranges::any_of(zone.drops, [](auto& drop) { return drop.second.templateId != CategoryType::copperItem; });
  };
  // Shows that gear does drop for a hero in starting gear; otherwise the last check would prove
  // nothing.
  EXPECT_TRUE(leavesGear());
  // Dresses the hero in gear for level 60 at each place that such goods can fill. A negative place
  // means that the goods cannot be worn, and of several pieces for one place the last one stays.
  for (auto& goods : allTemplates::goodsTemplateList->getTemplates())
    if (int place = CategoryType::getEquipPlace(goods.categoryId); place >= 0 && goods.needLevel == 60)
      player.hero.items[place] = {.id = place + 1, .templateId = goods.templateId, .count = 1};
  // The treasure is put on separately, so that its place offers no room for improvement either.
  player.hero.items[CategoryType::getEquipPlace(CategoryType::FABAO)] = {.id = 99, .templateId = PAGODA, .count = 1};
  EXPECT_FALSE(leavesGear());
}

TEST_F(Promises, ANightOfFightingDoesNotFillTheBagWithPotions) {
  sandbox::Sandbox game;
  Clock clock{game};
  auto& player = *game.world.players.at(FakeClient(clock).enter("anna", "安娜")->userId);
  auto& zone = *game.world.openZone(MapTemplateList::CITY_MAPID);
  MonsterTemplateInfo row;
  sandbox::Monster wolf;
  wolf.row = &row;
  wolf.level = 1;
  wolf.zone = &zone;
  for (int kill = 0; kill < 2000; ++kill) {
    // Cleared before each kill, because drops that were already handed over would otherwise be
    // given again.
    zone.drops.clear();
    game.world.bag.dropLoot(zone, wolf, player);
    for (auto& [id, drop] : zone.drops) game.world.give(player, {{drop.templateId, drop.count}});
  }
  // So many kills would bring far more, so the exact number shows both that potions do drop and
  // that the supply stops at 99.
  EXPECT_EQ(game.world.bag.count(player.hero, CategoryType::HP_DRUG_IDS[0]), 99);
}

TEST_F(Promises, TalentsMakeAPetStrikeHarderUpToALimit) {
  sandbox::Sandbox game;
  Clock clock{game};
  game.world.bots.botsPerMap = 0;
  FakeClient anna(clock);
  auto& player = *game.world.players.at(anna.enter("anna", "安娜")->userId);
  // The hero is put on the map by hand, with the two fields that are set here and in the next
  // line, and no request to enter is sent.
  player.isOnMap = true;
  player.zone = game.world.openZone(MapTemplateList::CITY_MAPID);
  auto& pet = game.world.feature<sandbox::Companions>().stateOf(player, CompanionKind::pet);
  pet.stage = 1;
  auto& row = allTemplates::monsterTemplateList->getTemplates()[0];
  auto& target = game.world.monsters.spawn(*player.zone, row, player.place);
  // Only life is set, so neither defence nor dodging of the target can change the result. The
  // amount is far beyond what one blow can take.
  target.powers = {.maxHP = 1'000'000'000};
  player.powers = {.maxHP = 1000, .attack = 1000};
  // Returns the greatest damage of 40 blows. The damage varies by chance, and the limit checked
  // below applies to the hardest blow, not to the average.
  auto hardestBlow = [&] {
    int hardest = 0;
    for (int blow = 0; blow < 40; ++blow) {
      // Full life before each blow makes the difference below the damage of that blow alone.
      target.hp = target.powers.maxHP;
      anna.send(MessageType::PET_ATTACK, {target.id, row.serverMonsterType, CompanionFacts::PET_DEFAULT_SKILL_ID, 0, 0});
      clock.advance(3000, 1000);
      hardest = std::max(hardest, target.powers.maxHP - target.hp);
    }
    return hardest;
  };
  int bare = hardestBlow();
  // Each talent is set to level 10 at once, so that the limit is tried with all of them together.
  pet.talentLevels.fill(10);
  int talented = hardestBlow();
  EXPECT_GT(talented, bare);
  EXPECT_LE(talented, 2200);  // the owner's blow of 1000, doubled by a critical hit, and a tenth more by chance
}

TEST_F(Promises, AStrongSkillHurtsMonstersMoreThanOtherPlayers) {
  constexpr int BLAZE = 105;
  sandbox::Sandbox game;
  Clock clock{game};
  game.world.bots.botsPerMap = 0;
  FakeClient anna(clock), bo(clock);
  auto& player = *game.world.players.at(anna.enter("anna", "安娜")->userId);
  auto& rival = *game.world.players.at(bo.enter("bo", "阿波")->userId);
  auto& zone = *game.world.openZone(MapTemplateList::CITY_MAPID);
  auto& monster = game.world.monsters.spawn(zone, allTemplates::monsterTemplateList->getTemplates()[0], player.place);
  player.powers = {.maxHP = 1000, .attack = 1000};
  // Strikes directly through the fight and not through the client, so no time has to pass between
  // blows. An average of 100 blows evens out the part that is left to chance.
  auto averageBlow = [&](sandbox::Fighter& target, const SkillTemplateInfo& skill) {
    // One thousand million still fits into a 32-bit int and leaves the target alive through all
    // the blows.
    constexpr int BLOWS = 100, LIFE = 1'000'000'000;
    target.powers = {LIFE};
    target.hp = LIFE;
    for (int blow = 0; blow < BLOWS; ++blow) game.world.fight.strike(player, {&target}, skill, 1, target.place);
    return (LIFE - target.hp) / BLOWS;
  };
  auto& plain = *sandbox::Fight::basicAttackOf(Career{1});
  auto& great = *allTemplates::skillTemplateList->getTemplate(BLAZE);
  // Each comparison uses the same target for both skills, so differences between a monster and a
  // player do not disturb it. The strong skill must do more than double the plain damage to a
  // monster and less than double to a player.
  EXPECT_GT(averageBlow(monster, great), 2 * averageBlow(monster, plain));
  EXPECT_LT(averageBlow(rival, great), 2 * averageBlow(rival, plain));
}

TEST_F(Promises, TheStoreShowsAndDescribesAllThatItSells) {
  auto& pages = allTemplates::shopTemplateList->getShopList(ShopType::SHOP_STORE)->shopList;
  EXPECT_EQ(pages.size(), 2) << "the window has no page for " << pages.back().name;
  // A description is named by a number above 0. Text that is no number counts as 0 here and fails
  // as well.
  for (auto& page : pages)
    for (auto& offer : page.goods) EXPECT_GT(toNumber(offer.descriptionId).value_or(0), 0) << offer.getGoodsTemplate()->name;
}

TEST_F(Promises, EachAttributeCountsInAFight) {
  using sandbox::Powers;
  // Each row names an attribute by a pointer to member, so that one loop can test them all. The
  // flag tells whose powers receive it. The last attribute is tested with a hero of career2, the
  // others with career1.
  struct {
    const char* name;
    int Powers::* attribute;
    bool ofTheAttacker;
    Career career = CareerType::career1;
  } cases[] = {{"命中", &Powers::hit, true},
               {"暴击", &Powers::critical, true},
               {"伤害加成", &Powers::hurt, true},
               {"闪避", &Powers::dodge, false},
               {"坚韧", &Powers::tenacity, false},
               {"物理防御", &Powers::sunder, false},
               {"法术防御", &Powers::criHurt, false, CareerType::career2}};
  sandbox::Sandbox game;
  Clock clock{game};
  auto login = FakeClient(clock).enter("anna", "安娜");
  auto& player = *game.world.players.at(login->userId);
  auto& row = allTemplates::monsterTemplateList->getTemplates()[0];
  auto& target = game.world.monsters.spawn(*game.world.openZone(row.sceneId), row, {});
  // Returns the sum of 2000 blows. With so many, the effect of an attribute stands out from the
  // chance in single blows.
  auto damage = [&] {
    constexpr int LIFE = 1'000'000, BLOWS = 2000;
    // Life is restored first, so that both measurements of a case start alike.
    target.hp = LIFE;
    for (int i = 0; i < BLOWS; ++i) game.world.fight.strike(player, {&target}, *sandbox::Fight::basicAttackOf(Career{1}), 1, player.place);
    return LIFE - target.hp;
  };
  for (auto& each : cases) {
    player.hero.career = each.career;
    // Both sets of powers are written anew for each case, which also clears the attribute that the
    // case before has raised.
    player.powers = {.maxHP = 1000, .attack = 200};
    target.powers = {.maxHP = 1000};
    int before = damage();
    (each.ofTheAttacker ? player.powers : target.powers).*each.attribute = 80;
    // Raising an attribute of the attacker must increase the damage, and raising one of the target
    // must not.
    EXPECT_EQ(damage() > before, each.ofTheAttacker) << each.name;
  }
}
