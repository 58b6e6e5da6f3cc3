/*
 * Registers the settings window under its module type and adds the reminders for signing out.
 */
#include "features/settings/install.h"

#include "core/events/modules.h"
#include "core/game.h"
#include "features/settings/open_today.h"
#include "features/settings/setting_panel.h"
#include "ui/kit/windows/panel_slot.h"

void installSettings(Game& game) {
  game.install<PanelSlot<SettingPanel>>(ModuleType::setting);
  addSignOutReminders();
}
