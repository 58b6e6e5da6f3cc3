#include "world/install.h"

#include "core/game.h"
#include "core/global_manager.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "world/map/a_star.h"
#include "world/objects/scene_info.h"
#include "world/scene/map_messages.h"
#include "world/scene/scene_module.h"

void installWorld(Game& game) {
  globalManager.astar = &game.keep<AStar>();
  globalData.sceneInfo = &game.keep<SceneInfo>();
  hearMapMessages();
  modules().add<SceneModule>(ModuleType::scene);
}
