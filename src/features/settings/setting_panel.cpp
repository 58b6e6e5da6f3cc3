/*
 * Builds the settings window and routes its buttons. The account button signs out directly or by
 * way of a reminder window, the support button replaces this window with another module, and the
 * town button dispatches an event and closes the panel container. The toggles read and store their
 * settings themselves, so the window keeps no copy of them.
 */
#include "features/settings/setting_panel.h"

#include "core/events/modules.h"
#include "core/events/trigger.h"
#include "core/global_manager.h"
#include "core/logout_reminder.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/map_template.h"
#include "features/settings/setting_item_toggle.h"
#include "features/settings/sign_out.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"

SettingPanel::SettingPanel() : PopUp("SettingPanel", "closeBtn", Click::Silent) {
  set("nameLabel", texts("SettingPanel.text1"), selfInfo().shortAccount);
  setCaptions(*this, {{"changeIdBtn", "SettingPanel.text3"}, {"contactGMBtn", "SettingPanel.text4"}, {"resetBtn", "SettingPanel.text5"}});
  show("changeIdBtn", canSignOut());
  addToggles();

  onTap("changeIdBtn", [this] { changeAccount(); }, Click::Silent);
  onTap("contactGMBtn", [this] { contactSupport(); }, Click::Silent);
  onTap("resetBtn", [this] { returnToTown(); }, Click::Silent);
  if (isInCopy()) showUsable("resetBtn", false);  // the player can leave a dungeon only by its own exit
  closeOnMapChange();
}

void SettingPanel::addToggles() {
  struct Toggle {
    const char *key, *icon;
  };
  constexpr Toggle TOGGLES[] = {{"musicToggle", "icon/music.png"},        {"effectToggle", "icon/lightning.png"},
                                {"shakeToggle", "icon/shake.png"},        {"tempRequest", "icon/flag.png"},
                                {"imRequest", "icon/letter.png"},         {"showOtherPlayer", "icon/friend.png"},
                                {"showOtherPet", "icon/pet.png"},         {"showOtherPlayerTitle", "icon/crown.png"},
                                {"showMonsterTitle", "icon/monster.png"}, {"showNpcTitle", "icon/scroll.png"}};
  // The key serves twice, as the name of the widget to fill and as the setting to change, so the
  // layout and GameSetting must spell it alike.
  for (const Toggle& toggle : TOGGLES) put<SettingItemToggle>(toggle.key, toggle.key, toggle.icon);
}

void SettingPanel::changeAccount() {
  // With no reminder text the prompt would have nothing to list, so the player is signed out
  // without being asked.
  if (logoutReminder().text().empty()) signOut();
  else signOutTips_.open();
}

void SettingPanel::contactSupport() {
  modules().open(ModuleType::gm);
  dispose();
}

void SettingPanel::returnToTown() {
  bus().dispatch(GlobalEventType::trigger_backCity);
  globalManager.uiPanelContainer->close();
}
