/*
 * Shows the player's three balances and connects the buttons for getting more gold and copper.
 */
#include "ui/kit/shared/base_money_panel.h"

#include "core/sounds.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "ui/kit/shared/price_view.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

static void openCopperCopy() {
  constexpr int PURGATORY_PAGE = 3;
  // Below the required level the tap does nothing, not even a sound.
  if (selfInfo().level < NewModuleLevelConfig::lianyuLevel) return;
  sounds::playSound(sounds::BTN);
  openWindow(PanelTab::tabDaily, PanelTab::dailyCopy, PURGATORY_PAGE);
}

BaseMoneyPanel::BaseMoneyPanel() : View("baseMoney") {
  showBalance(*this, "goldLabel", PayType::GOLD, {.inFull = true});
  showBalance(*this, "copperLabel", PayType::COPPER);
  showBalance(*this, "bindGoldLabel", PayType::BINGDGOLD, {.inFull = true});
  onTap("addGold_btn", openRecharge);
  // Silent, because the handler plays the button sound itself once the level is sufficient.
  onTap("addCopper_btn", openCopperCopy, Click::Silent);
}
