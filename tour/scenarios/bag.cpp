/*
 * Plays through the bag window the way a player would, by tapping cells and buttons, and checks
 * the outcome in the hero's items, combat power and purse. The scenarios start on the first server
 * and stock the hero before the window is opened. Most steps wait for the item count or the worn
 * state to change before the next tap, because later steps build on that result. Two small finders
 * tell an item in the bag from the same item on the hero's figure.
 */
#include "sandbox/bag/bag.h"

#include "protocol/item_uses.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/tour.h"

namespace tour {

namespace {

// On the first server, the new hero has few items, so all of them are on the first page of the bag.
Target inBag(int templateId) { return named("baseBag") / item(templateId); }
Target onDoll(int templateId) { return named("RoleDisplayView") / item(templateId); }
}  // namespace

SCENARIO(bag_wearing, .server = Start::first) {
  giveHero({sandbox::experience(2'000'000)});
  WAIT_UNTIL(isVisible("openPanel"), 60);  // opens by itself at level 20, when the player is idle
  closeAll();
  giveHero({{LEVEL_5_RING, 1}});
  tap("menuBtn");
  screenshot("a_ring_is_offered", "guideUseItemView");
  waitFor("riderBtn");               // the offer moves up, so that it does not cover the menu
  WAIT_UNTIL(isWorn(LEVEL_5_RING));  // automatically, after five seconds

  // Read after the ring is worn and before a sword is, so the rise checked below comes from the
  // swords alone.
  int weaker = combat();
  giveHero({{LEVEL_20_SWORD, 1}, {LEVEL_10_SWORD, 1}});
  open("playerBtn");
  doubleTap(inBag(LEVEL_10_SWORD));
  tapIfThere("nomalBtn1");  // confirms that the sword replaces the first weapon
  WAIT_UNTIL(isWorn(LEVEL_10_SWORD));
  screenshot("bag", "baggage");

  tap(inBag(LEVEL_20_SWORD));
  screenshot("compared", "goodsTipScore");
  tap("btn2");
  confirm();
  WAIT_UNTIL(isWorn(LEVEL_20_SWORD) && combat() > weaker);
  EXPECT_SOON_EQ(readNumber("RoleDisplayView/fightLabel"), combat());

  tap(onDoll(LEVEL_5_RING));
  tap("卸下");
  WAIT_UNTIL(!isWorn(LEVEL_5_RING));
  // An offer is accepted by itself after five seconds, so within ten seconds a repeated offer
  // would have put the ring back on.
  waitSeconds(10);
  EXPECT_SOON(!isWorn(LEVEL_5_RING));  // the ring is not offered again
  tap(inBag(LEVEL_5_RING));
  screenshot("thrown_away", "丢弃");
  tap("丢弃");
  confirm();
  WAIT_UNTIL(!ownedCount(LEVEL_5_RING));
  doubleTap(onDoll(LEVEL_20_SWORD));
  WAIT_UNTIL(!isWorn(LEVEL_20_SWORD));
  tap("RoleDisplayView/info_btn");
  screenshot("vip_bonus", "属性加成");
}

SCENARIO(bag_using, .server = Start::first) {
  giveHero({sandbox::gold(200), {SPIRIT_HERB, 12}, {COPPER_BAG, 5}, {STRENGTH_STONE_BOX, 3}, {POTION, 4}, {CategoryType::SKILL_BOOK, 1}});
  // Gives an offer time to appear; without the pause the check could pass before the goods have
  // had any effect.
  waitSeconds(1);
  EXPECT_SOON(!isVisible("guideUseItemView"));  // potions are not offered
  open("playerBtn");
  tap("sortBtn");
  WAIT_UNTIL(hasExchanged(MessageType::ITEM_ARRANGE));

  auto potions = ownedCount(POTION);
  doubleTap(inBag(POTION));
  waitForNotice("生命已满");
  EXPECT_SOON_EQ(ownedCount(POTION), potions);

  auto before = purse();
  doubleTap(inBag(COPPER_BAG));
  WAIT_UNTIL(ownedCount(COPPER_BAG) == 4);
  tap(inBag(COPPER_BAG));
  tap("btn2");
  tap("NumberPanel/btn3");
  screenshot("how_many", "NumberPanel");
  tap("NumberPanel/buyBtn");
  // The purse was read before the first bag was opened, so the 40,000 includes the copper from the
  // double tap.
  WAIT_UNTIL(purse().copper == before.copper + 40'000);

  tap(inBag(SPIRIT_HERB));
  tap("出售");
  waitForNotice("成功出售灵草");
  EXPECT_SOON_EQ(ownedCount(SPIRIT_HERB), 0);
  // Twelve herbs at 2 copper each bring 24, so the purse ends 40,024 above its first reading.
  WAIT_UNTIL(purse().copper == before.copper + 40'000 + 12 * 2);

  doubleTap(inBag(STRENGTH_STONE_BOX));
  tap("NumberPanel/btn2");
  tap("NumberPanel/buyBtn");
  int64_t price = confirmPrice();
  WAIT_UNTIL(ownedCount(STRENGTH_STONE) == 12);
  EXPECT_SOON_EQ(purse().gold, before.gold - price);

  tap(inBag(CategoryType::SKILL_BOOK));
  screenshot("leads_to_the_skills", "goodsTipButtons");
  tap("使用");
  waitFor("SkillPanel");
  open("playerBtn");

  for (int page = 0; page < 3; ++page) tap("rightBtn");
  tap("baseBag/cell1");
  screenshot("locked_places", "alertPanel");
  confirm();
  waitForNotice("背包已扩充");
  closeAll();
  relogin();
  open("playerBtn");
  // The window is opened anew after the login, so the pages have to be turned again.
  for (int page = 0; page < 3; ++page) tap("rightBtn");
  screenshot("more_places", "baggage");
  EXPECT_SOON_EQ(count(named("baseBag") / picture("closeGridIcon")), 10);
}

SCENARIO(bag_full, .server = Start::first) {
  constexpr int PLACES = 180, PAGES = 9;
  // The size is changed directly on the server's hero, and the client learns of it through the new
  // login.
  heroOnServer().hero.bagSize = PLACES;
  relogin();
  server().world.bag.addAndReturnRest(heroOnServer(), {LEVEL_10_SWORD, PLACES});
  // The hero's first items take up places too, so 171 swords are enough here instead of 180.
  WAIT_UNTIL(ownedCount(LEVEL_10_SWORD) > PLACES - 10);
  open("playerBtn");
  screenshot("first_page", "baggage");
  for (int page = 1; page < PAGES; ++page) tap("rightBtn");
  screenshot("last_page", "baggage");
  // 180 places on 9 pages make 20 cells a page, and the last one must be full.
  EXPECT_SOON_EQ(count(inBag(LEVEL_10_SWORD)), 20);
}

}  // namespace tour
