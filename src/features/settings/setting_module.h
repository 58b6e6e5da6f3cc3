/*
 * Opens the settings window in its own slot when the module is configured.
 */
#pragma once
#include "core/modules.h"
#include "features/settings/setting_panel.h"
#include "ui/kit/windows/panel_slot.h"

class SettingModule : public Module<> {
 protected:
  void configure() override { panel_.open(); }

 private:
  PanelSlot<SettingPanel> panel_;
};
