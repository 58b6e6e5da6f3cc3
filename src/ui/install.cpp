/*
 * Loads the interface files and then builds the objects that screens share, which they reach
 * through globalManager. The Kit owns most of these objects, and globalManager only points to
 * them.
 */
#include "ui/install.h"

#include "core/game.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "engine/scene/loader.h"
#include "ui/kit/controls/double_click_manager.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/escape_key.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/player_menu.h"
#include "ui/rules/item_offers.h"
#include "ui/tips/tips_manager.h"

namespace {
struct Kit {
  SourceCacheManager pictures;
  DoubleClickManager taps;
  ContainerManager layers;
  EffectCreator effects;
  Ref<UIClickContainer> popUps = make<UIClickContainer>();
  Ref<UIPanelContainer> window = make<UIPanelContainer>();
  EscapeKey escape;

  explicit Kit(Scene& scene) : layers(scene) { globalManager = {&layers, &taps, &effects, &pictures, popUps.get(), window.get()}; }
  // The menu is cleared while the kit's members still exist. The pointers are then reset, because
  // the members they point to are destroyed right after this body.
  ~Kit() {
    playerMenu().clear();
    globalManager = {};
  }
};
}  // namespace

void loadInterface(Owner& owner, std::function<void()> done) {
  frames().setLooseFolder(paths::getUIPath());
  loader::preload(paths::getUIPath(), paths::getUIDataPath(), owner, std::move(done));
}

void installKit(Game& game, Scene& scene) {
  game.install<Kit>(scene);
  // Must follow the Kit, whose constructor assigns the whole globalManager and would overwrite
  // this pointer.
  globalManager.tipsManager = &game.install<TipsManager>();
  addFriendActions();
  installOffers(game);
}
