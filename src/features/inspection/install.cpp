/*
 * Connects the player menu, the server's replies and the windows for inspecting a player. A menu
 * entry sends a request that names the wanted page, and the handlers registered here pass the
 * replies to models::inspection and models::inspectedCompanions. When friend_infoQuery brings a
 * record, InspectionPanels opens either the tabbed window or the power comparison. The tabbed
 * window also receives a callback that leads on to the comparison.
 */
#include "features/inspection/install.h"

#include "core/events/friends.h"
#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/game.h"
#include "core/global_data.h"
#include "data/model/companions/inspected_companions.h"
#include "data/model/hero/role_state_info.h"
#include "data/model/people/inspection.h"
#include "data/static/people/menu_type.h"
#include "features/inspection/fight_compare_panel.h"
#include "features/inspection/info_query_panel.h"
#include "protocol/inspection.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/player_menu.h"

namespace {

class InspectionPanels : public Owner {
 public:
  InspectionPanels() { bus().addEventListener(GlobalEventType::friend_infoQuery, &InspectionPanels::infoQueryComplete, this); }

 private:
  static constexpr int COMPARISON_Z_ORDER = 9;

  void infoQueryComplete(Ref<PlayerInspection> record) {
    bus().dispatch(GlobalEventType::scene_closeOtherPanel);
    auto page = models::inspection->queryUserType;
    // Both lambdas hold their own Ref to the record: the button in the tabbed window can call the
    // outer one long after this method has returned, and the inner one is handed to closeThen().
    auto compare = [this, record] { globalManager.uiPanelContainer->closeThen([this, record] { showFightComparePanel(*record); }); };
    if (page == InspectPage::fightComparison) compare();
    else infoPanel_.reopen(record, page, compare);
  }
  // The loop at the end looks at the top pop-up again after each dispose(), so it relies on
  // dispose() taking the pop-up off the container.
  void showFightComparePanel(const PlayerInspection& record) {
    comparePanel_.reopen(record);
    bus().dispatch(GlobalEventType::global_closeChatPanel);
    // Closes the pop-ups that cover the comparison, unless the hero is dead: then one of them offers to revive the hero.
    if (globalData.selfStateInfo && globalData.selfStateInfo->getIsDead()) return;
    while (Ref<PopUp> covering = findCovering()) covering->dispose();
  }
  // A proposal, or whatever else has opened by itself since the request was sent, waits for the player's answer.
  static PopUp* findCovering() {
    PopUp* top = globalManager.uiClickContainer->top();
    // Only the top pop-up counts. One that can open by itself ends the search, and those beneath
    // it stay open too.
    bool isCovering = top && !top->canOpenByItself();
    return isCovering ? top : nullptr;
  }

  PanelSlot<InfoQueryPanel> infoPanel_;
  PanelSlot<FightComparePanel> comparePanel_{onLayer(&ContainerManager::fixUIContainer, {}, COMPARISON_Z_ORDER)};
};

void addMenuEntry(int entry, InspectPage page) {
  auto always = [](auto&, int) { return true; };
  playerMenu().add(entry, always, [page](auto& player) { CommonMessageAdder::infoQuery(player->userId, page); });
}

}  // namespace

void installInspection(Game& game) {
  game.install<InspectionPanels>();
  serverSocket().on(MessageType::INFO_QUERY, [](auto& message) { models::inspection->begin(message); });
  serverSocket().on(MessageType::OATH_INFO_2, [](auto& message) { models::inspection->complete(message); });
  // Every companion kind has its own summary message, so each handler captures its kind by value.
  for (auto kind : CompanionKind::ALL)
    serverSocket().on(companionMessages(kind).summary, [kind](auto& summary) { models::inspectedCompanions->update(kind, summary); });
  addMenuEntry(MenuType::showPlayerInfo, InspectPage::role);
  addMenuEntry(MenuType::compareFight, InspectPage::fightComparison);
}
