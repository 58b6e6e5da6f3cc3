/*
 * Loads the data of maps on demand, keeps it by path and answers questions about the current map.
 * loadData goes to onMapLoaded either directly or after reading the file, and onMapLoaded
 * announces the data.
 */
#include "world/map/scene_map_list.h"

#include <cmath>
#include <string>

#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "data/static/world/map_template.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/scene/loader.h"
#include "engine/services/files.h"
#include "world/map/a_star.h"

void SceneMapList::loadData(int path) {
  if (mapList_.contains(path)) return onMapLoaded(path);
  auto fileName = paths::getMapConfigPath(std::to_string(path));
  loader::readFile(fileName, *this, [this, path, fileName](std::optional<std::string> file) {
    // The earlier answer has already stored the map and announced it.
    if (mapList_.contains(path)) return;  // the file was requested twice
    if (auto map = file ? SceneMapInfo::read(*file, path) : nullptr) {
      mapList_[path] = std::move(map);
      return onMapLoaded(path);
    }
    // Starts over as long as this returns true; the failure is reported only after it returns
    // false.
    if (files::disableUpdatedFile(fileName)) return loadData(path);
    logLine("the data of map " + std::to_string(path) + (file ? " is broken" : " is missing"));
    if (path == globalData.currentMapPath) dispatch(GlobalEventType::scene_mapMissing);
  });
}

void SceneMapList::onMapLoaded(int path) {
  // The player may have changed maps during the load, so the path is compared now. The path finder
  // gets its grid before the event, so that listeners can already use it.
  if (path == globalData.currentMapPath) globalManager.astar->setSource(mapList_[path]->grid);
  dispatch(GlobalEventType::sceneInfo_mapData, path);
}

// The pointer stays valid as long as this list, because entries are neither removed nor replaced.
const SceneMapInfo* SceneMapList::getMap(int mapId) const {
  auto* row = allTemplates::mapTemplateList->getTemplate(mapId);
  return row ? valueAt(mapList_, row->mapPath).get() : nullptr;
}

const SceneMapInfo* SceneMapList::current() const { return valueAt(mapList_, globalData.currentMapPath).get(); }

void SceneMapList::cutPathEnd(std::vector<Point>& path, float distance) const {
  if (distance <= 0 || path.size() < 2) return;
  Point before = path[path.size() - 2], end = path.back();
  float lastLength = std::hypot(end.x - before.x, end.y - before.y);
  // Also catches a last segment of length 0, which would otherwise be a divisor below.
  if (distance >= lastLength) return path.pop_back();
  // A last segment from (0, 0) to (100, 0) cut by 30 ends at (70, 0).
  Point newEnd = end + (before - end) * (distance / lastLength);
  if (canWalk(newEnd)) path.back() = newEnd;
}
