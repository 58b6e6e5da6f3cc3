#include "features/inspection/install.h"

#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/events/social.h"
#include "core/game.h"
#include "core/global_data.h"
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
  static constexpr int OVER_THE_DISPLAY = 9;

  void infoQueryComplete(Ref<PlayerInspection> record) {
    bus().dispatch(GlobalEventType::scene_closeOtherPanel);
    int page = models::inspection->queryUserType;
    auto compare = [this, record] { globalManager.uiPanelContainer->leaveFor([this, record] { showFightComparePanel(*record); }); };
    if (page == InspectPage::fightComparison) compare();
    else window_.reopen(record, page, compare);
  }
  void showFightComparePanel(const PlayerInspection& record) {
    comparison_.reopen(record);
    bus().dispatch(GlobalEventType::global_closeChatPanel);
    // Closes the pop-ups that cover the comparison, unless the hero is dead: then one of them offers to revive the hero.
    if (globalData.selfStateInfo && globalData.selfStateInfo->getIsDead()) return;
    while (Ref<PopUp> covering = globalManager.uiClickContainer->top()) covering->dispose();
  }

  PanelSlot<InfoQueryPanel> window_;
  PanelSlot<FightComparePanel> comparison_{onLayer(&ContainerManager::fixUIContainer, {}, OVER_THE_DISPLAY)};
};

void offerInMenu(int entry, int page) {
  auto always = [](auto&, int) { return true; };
  playerMenu().add(entry, always, [page](auto& player) { CommonMessageAdder::infoQuery(player->userId, page); });
}

}  // namespace

void installInspection(Game& game) {
  game.keep<InspectionPanels>();
  serverSocket().on<InfoQuery>(MessageType::INFO_QUERY, [](auto& message) { models::inspection->begin(message); });
  serverSocket().on<SwornNames>(MessageType::OATH_INFO_2, [](auto& message) { models::inspection->complete(message); });
  offerInMenu(MenuType::showPlayerInfo, InspectPage::role);
  offerInMenu(MenuType::compareFight, InspectPage::fightComparison);
}
