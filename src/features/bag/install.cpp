/*
 * Registers the baggage panel with the game as the bag module, shown in the bag tab.
 */
#include "features/bag/install.h"

#include "core/events/modules.h"
#include "core/game.h"
#include "features/bag/baggage_panel.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

void installBag(Game& game) { game.install<PanelSlot<BaggagePanel>>(ModuleType::bag, inTab(PanelTab::bag)); }
