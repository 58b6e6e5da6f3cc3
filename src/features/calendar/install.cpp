/*
 * Opens the calendar panel in its tab when the matter module is called up.
 */
#include "features/calendar/install.h"

#include "core/events/modules.h"
#include "core/game.h"
#include "features/calendar/matter_panel.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

void installCalendar(Game& game) { game.install<PanelSlot<MatterPanel>>(ModuleType::matter, inTab(PanelTab::matter)); }
