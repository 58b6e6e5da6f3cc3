#include "features/leaderboards/install.h"

#include "core/events/rank.h"
#include "core/game.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "features/leaderboards/rank_cross_recharge_panel.h"
#include "features/leaderboards/rank_panel.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

class RankModule : public Module<int> {
  void configure(int) override { panel_.open(); }
  PanelSlot<RankPanel> panel_{inTab(PanelTab::rank)};
};

class CrossRechargeTab : public Owner {
 public:
  CrossRechargeTab() { bus().addEventListener(GlobalEventType::scene_showCrossRechargePanel, &CrossRechargeTab::show, this); }

 private:
  void show() { panel_.open(); }
  PanelSlot<RankCrossRechargePanel> panel_{inTab(PanelTab::rankCrossRecharge)};
};

}  // namespace

void installLeaderboards(Game& game) {
  modules().add<RankModule>(ModuleType::rank);
  game.keep<CrossRechargeTab>();
}
