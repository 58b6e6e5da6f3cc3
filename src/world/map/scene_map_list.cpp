#include "world/map/scene_map_list.h"

#include <cmath>
#include <string>

#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "data/static/world/map_template.h"
#include "engine/base/log.h"
#include "engine/scene/loader.h"
#include "engine/services/files.h"
#include "world/map/a_star.h"

void SceneMapList::loadData(int path) {
  if (mapList_.contains(path)) return onMapLoaded(path);
  loader::readFile(paths::getMapConfigPath(std::to_string(path)), *this, [this, path](std::optional<std::string> file) {
    if (mapList_.contains(path)) return;  // the file was requested twice
    auto map = file ? SceneMapInfo::read(*file, path) : nullptr;
    if (!map && files::disableUpdatedFile(paths::getMapConfigPath(std::to_string(path)))) return loadData(path);
    if (!map) {
      logLine("the data of map " + std::to_string(path) + (file ? " is broken" : " is missing"));
      if (path == globalData.currentMapPath) dispatch(GlobalEventType::scene_mapMissing);
      return;
    }
    mapList_[path] = std::move(map);
    onMapLoaded(path);
  });
}

void SceneMapList::onMapLoaded(int path) {
  if (path == globalData.currentMapPath) globalManager.astar->setSource(mapList_[path]->grid);
  dispatch(GlobalEventType::sceneInfo_mapData, path);
}

const SceneMapInfo* SceneMapList::getMap(int mapId) const {
  auto* row = allTemplates::mapTemplateList->getTemplate(mapId);
  auto found = row ? mapList_.find(row->mapPath) : mapList_.end();
  return found == mapList_.end() ? nullptr : found->second.get();
}

const SceneMapInfo* SceneMapList::current() const {
  auto found = mapList_.find(globalData.currentMapPath);
  return found == mapList_.end() ? nullptr : found->second.get();
}

void SceneMapList::cutPathEnd(std::vector<Point>& path, float distance) const {
  if (distance <= 0 || path.size() < 2) return;
  Point before = path[path.size() - 2], end = path.back();
  float lastLength = std::hypot(end.x - before.x, end.y - before.y);
  if (distance >= lastLength) return path.pop_back();
  Point newEnd = end + (before - end) * (distance / lastLength);
  if (canWalk(newEnd)) path.back() = newEnd;
}
