/*
 * Opens the bag panel in the bag tab when the module is configured.
 */
#pragma once
#include "core/modules.h"
#include "features/bag/baggage_panel.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

class BaggageModule : public Module<> {
 protected:
  void configure() override { panel_.open(); }

 private:
  PanelSlot<BaggagePanel> panel_{inTab(PanelTab::bag)};
};
