#include "hud/install.h"

#include "core/event.h"
#include "core/events/copy.h"
#include "core/events/guide.h"
#include "core/events/hud.h"
#include "core/events/icons.h"
#include "core/events/scene.h"
#include "core/game.h"
#include "core/module_type.h"
#include "hud/copies/copy_pages.h"
#include "hud/copies/copy_panels.h"
#include "hud/fights_up_panel.h"
#include "hud/main_menu_module.h"
#include "hud/near_player_panel.h"
#include "hud/reminders/warm_tips_view.h"
#include "hud/scene_map_panel.h"
#include "ui/kit/windows/container_manager.h"

namespace {
struct HudOpener : Owner {
  PanelSlot<SceneMapPanel> map;
  PanelSlot<WarmTipsView> reminders;
  PanelSlot<FightsUpPanel> fightsUp;
  PanelSlot<NearPlayerPanel> nearPlayers{inMiddleOf(&ContainerManager::panelContainer)};
  HudOpener() {
    bus().addEventListener(GlobalEventType::quickIcon_warmTips, &HudOpener::showReminders, this);
    bus().addEventListener(GlobalEventType::scene_worldEntered, &HudOpener::open, this);
    bus().addEventListener(GlobalEventType::scene_showMapPanel, &HudOpener::showMap, this);
    bus().addEventListener(GlobalEventType::scene_showFightUpPanel, &HudOpener::showFightsUp, this);
    bus().addEventListener(GlobalEventType::scene_showNearPlayerPanel, &HudOpener::showNearPlayers, this);
    bus().addEventListener(GlobalEventType::copy_result, &HudOpener::showResult, this);
  }
  ~HudOpener() {
    copyPanels().clear();
    copyPages().clear();
  }
  void open() { modules().open(ModuleType::main_menu); }
  void showReminders() { reminders.open(); }
  void showResult(const CopyEntry& won) { copyPanels().showResult(won); }
  void showMap() { map.open(); }
  void showFightsUp() { fightsUp.open(); }
  void showNearPlayers() { nearPlayers.open(); }
};
}  // namespace

void installHud(Game& game) {
  modules().add<MainMenuModule>(ModuleType::main_menu);
  game.keep<HudOpener>();
}
