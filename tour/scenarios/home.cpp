/*
 * Visits the hero's home and the places around it: hall, tree, friends' homes, farm, workshop,
 * pool, smithy and tower. Most steps follow one pattern: save an amount, tap, and wait until the
 * client's model or the bag shows the change. Growth and waiting times are skipped by advancing
 * the clock. goHome() is the common way in and also the way back from an inner page.
 */
#include "data/model/companions/five_equip_list.h"
#include "data/static/copies/copy_id.h"
#include "features/home/home_info.h"
#include "protocol/companion_kind.h"
#include "sandbox/friends/friends.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/copies.h"
#include "tour/tour.h"

namespace tour {

static void goHome() {
  open("friendBtn");
  tap("家园");
  waitFor("HomePanel");
}

SCENARIO(hall_tree_and_friends) {
  goHome();
  screenshot("home", "HomePanel");
  tap("hall");
  screenshot("hall", "HomeLevelUp");
  tap("upgradeBtn");
  waitForNotice(texts("LeagueMessageReceiver.text5"));
  int64_t wood = ownedCount(PARASOL_WOOD);
  // The tree has to rest between two waterings, so the clock moves on by 31 minutes each time.
  // After five of them the next tap no longer waters but brings in the wood.
  for (int watered = 1; watered <= 5; ++watered) {
    tap("tree");
    WAIT_UNTIL(models::homeInfo->waterCount == watered);
    advanceClock(31 * MINUTES);
    waitSeconds(0.2);
  }
  tap("tree");
  WAIT_UNTIL(ownedCount(PARASOL_WOOD) > wood);

  tap("helpFriendsBtn");
  screenshot("friends", "HelpWaterPanel");
  tap("visitBtn");
  screenshot("visit", "backBtn");
  tap("tree");
  WAIT_UNTIL(models::homeInfo->helpOthersCount == 1);
  EXPECT_SOON_EQ(models::homeInfo->hallLevel, 5);
  tap("backBtn");
  tap("helpFriendsBtn");
  waitSeconds(0.3);
  tap("waterAllBtn");
  WAIT_UNTIL(models::homeInfo->helpOthersCount > 1);
  relogin();
  EXPECT_SOON_EQ(models::homeInfo->hallLevel, 5);
}

SCENARIO(visits_from_the_friend_list) {
  Guest ming("小明");
  auto& friends = server().world.feature<sandbox::Friends>();
  friends.befriend(heroId(), ming.id);
  auto visitMing = [] {
    open("friendBtn");
    tap(row("itemListView", text("小明")) / "addBtn");
    tap("家园");
  };
  visitMing();
  screenshot("visit", "backBtn");

  server().world.hero(ming.id)->level = 1;  // too low for a home, but the client's friend list still shows the old level
  // Repeats exactly the same taps, so the level on the server is the only difference, and the
  // refusal must come from there.
  visitMing();
  waitForNotice(texts("HomeMessageHandler.text1"));
}

SCENARIO(farm_workshop_and_pool) {
  goHome();
  tap("farm");
  tap("plot3/land");
  confirm();
  // Plot and seed share the number: seed1 goes into plot 1 and seed2 into plot 2. The plant must
  // be there before the next plot is tapped.
  for (int land = 1; land <= 2; ++land) {
    tap(formatText("plot%s/land", land));
    if (land == 1) screenshot("seeds", "SeedShop");
    tap(formatText("seed%s", land));
    tap("buyBtn");
    WAIT_UNTIL(models::farmInfo->getPlant(land));
  }
  // The clock moves 11, 15 and 60 minutes, 86 in all, with the watering after the first 11. Only
  // then is everything ripe for harvestAllBtn.
  advanceClock(11 * MINUTES);
  tap("waterAllBtn");
  advanceClock(15 * MINUTES);
  screenshot("farm", "FarmPanel");
  advanceClock(HOURS);
  tap("harvestAllBtn");
  screenshot("harvest", "FarmAwardPanel");
  EXPECT_SOON(ownedCount(DEW_HERB) >= 4 && ownedCount(PEACH) >= 4);
  tap("okBtn");

  tap("factoryBtn");
  screenshot("workshop", "factoryExchange");
  int64_t wood = ownedCount(PARASOL_WOOD);
  tap("exchangeBtn");
  tap("确定");
  WAIT_UNTIL(ownedCount(PARASOL_WOOD) > wood);

  goHome();
  tap("pool");
  screenshot("pool", "wishPanel");
  tap("collectBtn");
  WAIT_UNTIL(models::homeInfo->starAmount == 4);
  tap("poolBtn1");
  screenshot("wish", "baseWishAward");
  // Read again because the workshop has changed the amount since. The wish costs two of the four
  // stars collected and gives two pieces of wood.
  wood = ownedCount(PARASOL_WOOD);
  tap("wishBtn");
  WAIT_UNTIL(ownedCount(PARASOL_WOOD) == wood + 2 && models::homeInfo->starAmount == 2);
}

SCENARIO(smithy_and_tower) {
  // Fetched once and watched through the forging below, so the client has to update this same
  // object and not replace it.
  auto piece = models::fiveEquipList->getFiveEquipInfo(CompanionKind::pet, 1);
  EXPECT_SOON(piece && piece->strengthLevel == 0);
  goHome();
  tap("smithy");
  tap("forgeBtn");
  WAIT_UNTIL(piece->strengthLevel == 1);
  screenshot("smithy", "自动锻造");

  goHome();
  tap("tower");
  screenshot("tower", "demonPanel");
  tap("floor1/fightBtn");
  waitForCopy(CopyId::DEMON);
  winUntil([] { return isVisible("demonPanel"); });
  closeAll();
  waitForEndOfCopy();
  goHome();
  tap("tower");
  screenshot("first_floor_won", "floor1/beaten");
  tap("floor10/head");
  screenshot("top_floor", "floor10/fightBtn");
  tap("resetBtn");
  confirm();
  waitFor("floor1/fightBtn");
  // The gold is read before the sweep, and the price comes from the question itself, so the check
  // does not depend on the cost.
  int64_t gold = purse().gold;
  tap("sweepBtn");
  int64_t price = confirmPrice();
  WAIT_UNTIL(purse().gold == gold - price);
}

}  // namespace tour
