/*
 * Registers the two ranking windows, each with its own opening event and tab, and passes every
 * RANK_INFO message to models::rankInfo.
 */
#include "features/leaderboards/install.h"

#include "core/events/leaderboards.h"
#include "core/events/modules.h"
#include "core/game.h"
#include "data/model/rank/rank_info.h"
#include "features/leaderboards/rank_cross_recharge_panel.h"
#include "features/leaderboards/rank_panel.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

void installLeaderboards(Game& game) {
  game.install<PanelSlot<RankPanel>>(ModuleType::rank, inTab(PanelTab::rank));
  game.install<PanelSlot<RankCrossRechargePanel>>(GlobalEventType::scene_showCrossRechargePanel, inTab(PanelTab::rankCrossRecharge));
  serverSocket().on(MessageType::RANK_INFO, [](auto& page) { models::rankInfo->initRankInfo(page); });
}
