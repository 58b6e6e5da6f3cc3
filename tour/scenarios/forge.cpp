/*
 * Improves the worn weapon by strengthening, advancing, gems and the martial soul, and checks that
 * each of them raises the hero's combat. The taps go through the forge's tabs, while the waits
 * read the client's models, which follow the server's answers. Combat is noted again before each
 * kind of improvement. Both scenarios end with a new login, after which the models must hold the
 * same levels.
 */
#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/goods_template.h"
#include "features/forge/wuhun_info.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/tour.h"

namespace tour {

constexpr int WEAPON_PLACE = 5;

// Looks the piece up again on each call, so that waits and the checks after a new login see the
// current state.
static Ref<GoodsInfo> wornWeapon() { return models::goodsInfoList->getGoodsByPlace(WEAPON_PLACE); }

// Closes the tip by a tap outside it, so that it does not cover the next button.
static void readTip(const std::string& button, const std::string& picture, const Target& words) {
  tap(button);
  screenshot(picture, words);
  tapOutside();
}

SCENARIO(strengthen_and_advance) {
  open("furnaceBtn");
  screenshot("strength", "EquipStrengthView");
  readTip("info_btn", "strength_help", "装备强化");
  int power = combat();
  int64_t stones = ownedCount(STRENGTH_STONE), copper = purse().copper;
  for (int level = 1; level <= 6; ++level) {
    tap("autoStrengthBtn");
    WAIT_UNTIL(wornWeapon()->strengthLevel == level);
    // The level can rise before the automatic run has ended. The button's label must be back
    // before the next tap, which might otherwise hit a run in progress.
    WAIT_UNTIL(isVisible("自动强化"));
  }
  screenshotAtOnce("strengthened");
  EXPECT_SOON(combat() > power && ownedCount(STRENGTH_STONE) < stones && purse().copper < copper);
  // Removes exactly the stones that are left, so that the panel has to offer them for sale.
  takeFromHero({{STRENGTH_STONE, static_cast<int>(ownedCount(STRENGTH_STONE))}});
  screenshot("stones_to_buy", named("stonesPrice") / "绑钻");
  readTip("tipBtn", "set_bonus", "全身强化+3");

  tap("forgeTab4");
  screenshot("advance", "EquipAdvancedView");
  power = combat();
  tap("upBtn");
  waitForNotice("进阶成功");
  EXPECT_SOON(combat() > power);
  tap("equipCell1");
  screenshot("too_weak_to_advance", "才能进阶");
  closeAll();
  tap("chatBtn");
  // The piece's name in the chat works as a link that opens its tip.
  tap(named("scrollView") / text(wornWeapon()->getTemplate()->name));
  screenshot("announced_piece", "goodsTipHead");
  tapOutside();

  relogin();
  EXPECT_SOON_EQ(wornWeapon()->strengthLevel, 6);
  EXPECT_SOON_EQ(wornWeapon()->stage, 1);
}

SCENARIO(gems_and_martial_soul) {
  open("furnaceBtn");
  tap("forgeTab2");
  int power = combat();
  for (int levels = 1; levels <= 4; ++levels) {
    tap("oneKeyUpgradeBtn");
    WAIT_UNTIL(models::baoshiInfo->getLevel(WEAPON_PLACE) == levels);
  }
  screenshot("gems", "EquipJewelView");
  EXPECT_SOON(combat() > power);
  readTip("info_btn", "gems_help", "轮流升级");
  readTip("additionBtn", "gems_bonus", "全身宝石1级");

  tap("forgeTab3");
  power = combat();
  tap("auto_btn");
  // Stops at level 3 to take a picture in the middle of the run, which then goes on to level 8 by
  // itself.
  WAIT_UNTIL(models::wuhunInfo->level == 3);
  screenshotAtOnce("martial_soul_running");
  WAIT_UNTIL(models::wuhunInfo->level == 8);
  screenshot("martial_soul", "自动修炼");
  EXPECT_SOON(combat() > power);
  readTip("icon_stage", "soul_stage", "武魂·初醒");

  relogin();
  WAIT_UNTIL(models::wuhunInfo->level == 8);
  EXPECT_SOON_EQ(models::baoshiInfo->getLevel(WEAPON_PLACE), 4);
}

}  // namespace tour
