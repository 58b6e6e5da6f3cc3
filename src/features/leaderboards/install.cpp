#include "features/leaderboards/install.h"

#include "core/module_type.h"
#include "core/modules.h"
#include "features/leaderboards/rank_panel.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

class RankModule : public Module<int> {
  void configure(int) override { panel_.open(); }
  PanelSlot<RankPanel> panel_{inTab(PanelTab::rank)};
};

}  // namespace

void installLeaderboards(Game&) { modules().add<RankModule>(ModuleType::rank); }
