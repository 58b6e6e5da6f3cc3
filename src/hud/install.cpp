#include "hud/install.h"

#include "core/event.h"
#include "core/events/hud.h"
#include "core/events/icons.h"
#include "core/events/scene.h"
#include "core/game.h"
#include "core/module_type.h"
#include "hud/copy_panels.h"
#include "hud/main_menu_module.h"
#include "hud/reminders/warm_tips_view.h"
#include "hud/scene_map_panel.h"

namespace {
struct HudOpener : Owner {
  PanelSlot<SceneMapPanel> map;
  PanelSlot<WarmTipsView> reminders;
  HudOpener() {
    bus().addEventListener(GlobalEventType::quickIcon_warmTips, &HudOpener::showReminders, this);
    bus().addEventListener(GlobalEventType::scene_worldEntered, &HudOpener::open, this);
    bus().addEventListener(GlobalEventType::scene_showMapPanel, &HudOpener::showMap, this);
  }
  ~HudOpener() { copyPanels().clear(); }
  void open() { modules().open(ModuleType::main_menu); }
  void showReminders() { reminders.open(); }
  void showMap() { map.open(); }
};
}  // namespace

void installHud(Game& game) {
  modules().add<MainMenuModule>(ModuleType::main_menu);
  game.keep<HudOpener>();
}
