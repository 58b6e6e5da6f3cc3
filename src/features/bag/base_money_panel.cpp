/*
 * Shows the three balances of the player with buttons for getting more. The gold button opens the
 * recharge, and the copper button leads to a dungeon page that needs a certain level.
 * followLevel() keeps that button in step with the level.
 */
#include "features/bag/base_money_panel.h"

#include "core/events/player.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/scene/sprite.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

BaseMoneyPanel::BaseMoneyPanel() : View("baseMoney") {
  showBalance(*this, "goldLabel", PayType::GOLD);
  showBalance(*this, "copperLabel", PayType::COPPER, {.shorten = Shorten::fromTenThousand});
  showBalance(*this, "bindGoldLabel", PayType::BINGDGOLD);
  onTap("addGold_btn", openRecharge);
  onTap("addCopper_btn", [] { openPage(CopyPage::purgatory); });
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &BaseMoneyPanel::followLevel, this);
  // The event reports later changes, so the current level has to be applied once here.
  followLevel();
}

void BaseMoneyPanel::followLevel() {
  bool open = selfInfo().level >= NewModuleLevelConfig::lianyuLevel;
  // The grey look and the response to taps are set separately and must follow the same condition.
  showGrey("addCopper_btn", !open);
  at<Button>("addCopper_btn").touchable(open);
}
