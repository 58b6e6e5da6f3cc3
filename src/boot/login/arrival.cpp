/*
 * Shows the player's hero and the name of the map after arriving there. The view fills itself
 * once, in its constructor, from the global player data and the map templates, and the module puts
 * it on a layer of the interface.
 */
#include "boot/login/arrival.h"

#include "boot/login/career_figure.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/module_type.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/self_player_info.h"
#include "data/static/all_templates.h"
#include "data/static/career_type.h"
#include "data/static/map_template.h"
#include "engine/log.h"
#include "ui/kit/container_manager.h"

ArrivalView::ArrivalView(const ToSceneData& place) : View("arrivalView") {
  coverWindow();
  // The player's data must be loaded before this view is made, because the pointer is used without
  // a check.
  const auto& hero = *globalData.selfPlayerInfo;
  auto* map = allTemplates.mapTemplateList->getTemplate(place.mapId);
  // A map without a template is shown by its number, so map 1001 would appear as "1001".
  std::string where = map ? map->name : std::to_string(place.mapId);
  logLine(format("hero %s has arrived on map %s", hero.userId, place.mapId));
  picture("bg", paths::getPlatFromPath(globalData.sources, "login_roleBg.png"));
  put<CareerFigure>("show_panel").setCareer(hero.career);
  set("nameLabel", hero.nick);
  set("levelLabel", hero.level, texts("common.btnlabel47"), " ", CareerType::getCareerName(hero.career));
  set("mapLabel", texts("ArrivalView.text1", where));
  onTap("settingBtn", [] { modules().open(ModuleType::setting); });
  // A reconnection closes the view, since what it shows was read before and is not refreshed.
  bus().addEventListener(GlobalEventType::scene_reConnect, &ArrivalView::dispose, this);
}

ArrivalModule::ArrivalModule() : view_(onLayer(&ContainerManager::fixUIContainer)) {}
