#pragma once
// The data of all maps entered so far. Each is read once and kept.
#include <map>
#include <memory>
#include <vector>

#include "core/event.h"
#include "world/map/scene_map_info.h"

class SceneMapList : public EventDispatcher {
 public:
  // Dispatches sceneInfo_mapData when the data is available (at once if it was read before), or scene_mapMissing if it cannot be read.
  void loadData(int path);
  const SceneMapInfo* getMap(int mapId) const;  // nullptr if it has not been read yet
  const SceneMapInfo* current() const;          // the map that the local player is on

  bool canWalk(Point position) const { return current() && current()->isCanWalk(position); }
  bool mapCellIsAlpha(Point position) const { return current() && current()->isAlpha(position); }  // see SceneMapInfo::isAlpha
  // Shortens a path at its end by `distance`, but at most by its last segment. Does nothing if the new end would lie in a blocked cell.
  void cutPathEnd(std::vector<Point>& path, float distance) const;

 private:
  void onMapLoaded(int path);
  std::map<int, std::shared_ptr<const SceneMapInfo>> mapList_;  // by MapTemplateInfo::mapPath, which several maps may share
};
