/*
 * Visits the parts of the hero's home: hall, tree, friends' homes, farm, workshop, wishing pool,
 * smithy and tower. The legs tap through the panels and wait for the client's home, farm or
 * equipment models, or the hero's belongings, to change. Clock jumps replace the waiting for trees
 * and plants, and the friends' levels are changed on the sandbox server where a refusal is wanted.
 */
#include "data/model/companions/five_equip_list.h"
#include "data/static/copies/copy_id.h"
#include "features/home/home_info.h"
#include "protocol/companion_kind.h"
#include "sandbox/friends/friends.h"
#include "sandbox/sandbox.h"
#include "tour/kit/copies.h"
#include "tour/tour.h"

namespace tour {

constexpr int WOOD = 160546, HERB = 715021, PEACH = 715022;

// Also serves as the way back from a subpage, since it opens the home anew through the friend
// list.
static void goHome() {
  open("friendBtn");
  tap("家园");
  see("HomePanel");
}

LEG(hall_tree_and_friends) {
  goHome();
  station("home", "HomePanel");
  tap("hall");
  station("hall", "HomeLevelUp");
  tap("upgradeBtn");
  told(texts("LeagueMessageReceiver.text5"));
  int64_t wood = owned(WOOD);
  // The tree takes one watering at a time, so 31 minutes pass after each of the five, 155 in all.
  // The tap after the loop then yields wood instead of raising the count.
  for (int watered = 1; watered <= 5; ++watered) {
    tap("tree");
    UNTIL(models::homeInfo->waterCount == watered);
    jump(31 * MINUTES);
    pass(0.2);
  }
  tap("tree");
  UNTIL(owned(WOOD) > wood);

  tap("helpFriendsBtn");
  station("friends", "HelpWaterPanel");
  tap("visitBtn");
  station("visit", "backBtn");
  tap("tree");
  UNTIL(models::homeInfo->helpOthersCount == 1);
  // Still read during the visit: the friend's home must not overwrite the hero's own hall level.
  EXPECT_EQ(models::homeInfo->hallLevel, 5);
  tap("backBtn");
  tap("helpFriendsBtn");
  pass(0.3);
  tap("waterAllBtn");
  UNTIL(models::homeInfo->helpOthersCount > 1);
  relogin();
  EXPECT_EQ(models::homeInfo->hallLevel, 5);
}

LEG(visits_from_the_friend_list) {
  Guest ming("小明");
  auto& friends = server().world.topic<sandbox::Friends>();
  friends.befriend(heroId(), ming.id);
  auto visitMing = [] {
    open("friendBtn");
    tap(row("itemListView", text("小明")) / "addBtn");
    tap("家园");
  };
  visitMing();
  station("visit", "backBtn");

  server().world.hero(ming.id)->level = 1;  // too low for a home, but the client's friend list still shows the old level
  visitMing();
  told(texts("HomeMessageHandler.text1"));
}

LEG(farm_workshop_and_pool) {
  goHome();
  tap("farm");
  tap("plot3/land");
  confirm();
  // The number picks both plot and seed, so plot 1 gets seed 1 and plot 2 gets seed 2. Waiting for
  // the plant keeps the next tap from coming too early.
  for (int land = 1; land <= 2; ++land) {
    tap(filled("plot%s/land", land));
    if (land == 1) station("seeds", "SeedShop");
    tap(filled("seed%s", land));
    tap("buyBtn");
    UNTIL(models::farmInfo->getPlant(land));
  }
  jump(11 * MINUTES);
  tap("waterAllBtn");
  jump(15 * MINUTES);
  station("farm", "FarmPanel");
  jump(HOURS);
  tap("harvestAllBtn");
  station("harvest", "FarmAwardPanel");
  EXPECT(owned(HERB) >= 4 && owned(PEACH) >= 4);
  tap("okBtn");

  tap("factoryBtn");
  station("workshop", "factoryExchange");
  int64_t wood = owned(WOOD);
  tap("exchangeBtn");
  tap("确定");
  UNTIL(owned(WOOD) > wood);

  goHome();
  tap("pool");
  station("pool", "wishPanel");
  tap("collectBtn");
  UNTIL(models::homeInfo->starAmount == 4);
  tap("poolBtn1");
  station("wish", "baseWishAward");
  // Counted again, because the workshop has added wood since. The wish turns two of the four stars
  // into two pieces of wood.
  wood = owned(WOOD);
  tap("wishBtn");
  UNTIL(owned(WOOD) == wood + 2 && models::homeInfo->starAmount == 2);
}

LEG(smithy_and_tower) {
  // The pointer is kept across the forging, so the check below also needs the client to update
  // this same object.
  auto piece = models::fiveEquipList->getFiveEquipInfo(CompanionKind::pet, 1);
  EXPECT(piece && piece->strengthLevel == 0);
  goHome();
  tap("smithy");
  tap("forgeBtn");
  UNTIL(piece->strengthLevel == 1);
  station("smithy", "自动锻造");

  goHome();
  tap("tower");
  station("tower", "demonPanel");
  tap("floor1/fightBtn");
  arriveInCopy(CopyId::DEMON);
  winUntil([] { return sees("demonPanel"); });
  closeAll();
  arriveOutside();
  goHome();
  tap("tower");
  station("first_floor_won", "floor1/beaten");
  tap("floor10/head");
  station("top_floor", "floor10/fightBtn");
  // Winning has closed the first floor to further fights, and the reset opens it again before the
  // sweep, which costs 2 gold.
  tap("resetBtn");
  confirm();
  see("floor1/fightBtn");
  int64_t gold = purse().gold;
  tap("sweepBtn");
  confirm();
  UNTIL(purse().gold == gold - 2);
}

}  // namespace tour
