#include "hud/scene_map_panel.h"

#include <algorithm>
#include <vector>

#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "world/actions/fly_tester.h"

namespace {
constexpr int MAP_PLACES = 9;  // on the picture

// Those that one could walk to from town, the nearest first.
std::vector<int> mapsOfTheWorld() {
  std::vector<int> maps{MapTemplateList::CITY_MAPID};
  for (size_t i = 0; i < maps.size(); ++i)
    for (auto* gate : allTemplates::gateTemplateList->getGateByScene(maps[i]))
      if (std::ranges::find(maps, gate->nextMapId) == maps.end()) maps.push_back(gate->nextMapId);
  return maps;
}
}  // namespace

SceneMapPanel::SceneMapPanel() : PopUp("worldMap") {
  auto maps = mapsOfTheWorld();
  maps.resize(MAP_PLACES);
  show("selfIcon", false);
  for (int place = 1; place <= MAP_PLACES; ++place) addPlace(place, maps[static_cast<size_t>(place) - 1]);
  onTap("closeBtn", [this] { dispose(); });
  closeWithScene();
}

void SceneMapPanel::addPlace(int place, int mapId) {
  std::string number = std::to_string(place), button = "btn" + number;
  auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
  set("nameLabel" + number, map ? map->name : texts("SceneWorldMapView.text3"));
  set("levelLabel" + number, map ? texts("SceneWorldMapView.text5", map->minLevel) : "");
  at<Widget>(button).opacity(map ? 255 : 120);
  onTap(button, [this, mapId] { travel(mapId); });
  if (!map || mapId != globalData.currentMapId) return;
  show("selfIcon", true);
  at<Widget>("selfIcon").position(at<Widget>(button).position() + Point{0, 44});
}

void SceneMapPanel::travel(int mapId) {
  auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
  if (!map) return notice().tip(texts("SceneWorldMapView.text3"));
  if (mapId == globalData.currentMapId) return;
  if (models::selfPlayerInfo->level < map->minLevel) return notice().tip(texts("SceneController.text1", map->minLevel));
  if (FlyTester::canJumpMap()) FlyTester::doJumpMap(mapId);
}
