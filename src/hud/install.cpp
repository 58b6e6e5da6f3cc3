/*
 * Ties the parts of the HUD to the events that bring them up and opens none of them itself. Panels
 * that need no more than opening are installed as slots with their event; HudOpener handles the
 * map panel and dungeon results, which go through its own methods.
 */
#include "hud/install.h"

#include "core/event.h"
#include "core/events/copies.h"
#include "core/events/guide.h"
#include "core/events/hud.h"
#include "core/events/icons.h"
#include "core/events/scene.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "hud/copies/copy_pages.h"
#include "hud/copies/copy_panels.h"
#include "hud/copies/team_seats.h"
#include "hud/display.h"
#include "hud/fights_up_panel.h"
#include "hud/near_player_panel.h"
#include "hud/reminders/warm_tips_view.h"
#include "hud/scene_map_panel.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace {
struct HudOpener : Owner {
  PanelSlot<SceneMapPanel> map;
  HudOpener() {
    bus().addEventListener(GlobalEventType::scene_showMapPanel, &HudOpener::showMap, this);
    bus().addEventListener(GlobalEventType::copy_result, &HudOpener::showResult, this);
  }
  // The dungeon panels and pages are reached through global accessors and are not members, so
  // ending the opener does not remove them without these calls.
  ~HudOpener() {
    copyPanels().clear();
    copyPages().clear();
  }
  void showResult(int copyId) { copyPanels().showResult(copyId); }
  void showMap() { map.open(); }
};
}  // namespace

void installHud(Game& game) {
  using namespace GlobalEventType;
  modules().add<Display>(scene_worldEntered);
  game.install<HudOpener>();
  globalManager.uiPanelContainer->confirmLeaving = TeamSeats::askToLeave;
  game.install<PanelSlot<WarmTipsView>>(quickIcon_warmTips);
  game.install<PanelSlot<FightsUpPanel>>(scene_showFightUpPanel);
  game.install<PanelSlot<NearPlayerPanel>>(scene_showNearPlayerPanel, inMiddleOf(&ContainerManager::panelContainer));
}
