#include "hud/install.h"

#include "core/event.h"
#include "core/events/scene.h"
#include "core/game.h"
#include "core/module_type.h"
#include "hud/copy_panels.h"
#include "hud/main_menu_module.h"

namespace {
struct HudOpener : Owner {
  HudOpener() { bus().addEventListener(GlobalEventType::scene_worldEntered, &HudOpener::open, this); }
  ~HudOpener() { copyPanels().clear(); }
  void open() { modules().open(ModuleType::main_menu); }
};
}

void installHud(Game& game) {
  modules().add<MainMenuModule>(ModuleType::main_menu);
  game.keep<HudOpener>();
}
