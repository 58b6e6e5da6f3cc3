/*
 * Adds the pathfinder, the scene data and the scene module to the game, and registers the handlers
 * of the map, figure and fight messages. The scene data are installed before their rules are
 * filled in, through which they can ask about visibility, attacks and drops.
 */
#include "world/install.h"

#include "core/events/modules.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "world/actions/attack_rules.h"
#include "world/actions/show_rules.h"
#include "world/map/a_star.h"
#include "world/objects/scene_info.h"
#include "world/scene/fight_messages.h"
#include "world/scene/figure_messages.h"
#include "world/scene/map_messages.h"
#include "world/scene/scene_module.h"

void installWorld(Game& game) {
  globalManager.astar = &game.install<AStar>();
  globalData.sceneInfo = &game.install<SceneInfo>();
  auto& rules = sceneInfo().rules;
  rules.checkPlayerShow = ShowRules::checkPlayerShow;
  rules.isInSight = [](auto& info) {
    // As long as there is no scene module, there is no view to test against, and everything counts
    // as in sight.
    return !globalManager.sceneModule || globalManager.sceneModule->mapController.isInSight(info.getPosition());
  };
  rules.playerCanBeAttack = [](auto& player) { return AttackRules::playerCanBeAttack(player); };
  rules.monsterCanBeAttack = [](auto& monster) { return AttackRules::monsterCanBeAttack(monster); };
  rules.canPickup = [](auto& drop) { return ShowRules::canPickup(drop); };
  registerMapMessages();
  registerFigureMessages();
  registerFightMessages();
  modules().add<SceneModule>(ModuleType::scene, &SceneModule::enterWorld);
}
