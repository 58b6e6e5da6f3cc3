#include "features/calendar/install.h"

#include "core/module_type.h"
#include "core/modules.h"
#include "features/calendar/matter_panel.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

class MatterModule : public Module<> {
  void configure() override { panel_.open(); }
  PanelSlot<MatterPanel> panel_{inTab(PanelTab::matter)};
};

}  // namespace

void installCalendar(Game&) { modules().add<MatterModule>(ModuleType::matter); }
