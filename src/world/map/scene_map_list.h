#pragma once
// The maps that were entered, read once and kept.
#include <map>
#include <memory>
#include <vector>

#include "core/event.h"
#include "world/map/scene_map_info.h"

class SceneMapList : public EventDispatcher {
 public:
  // Raises sceneInfo_mapData when the map is there, within the call if it was read before; scene_mapMissing when it cannot.
  void loadData(int path);
  const SceneMapInfo* getMap(int mapId) const;  // none: not read yet
  const SceneMapInfo* current() const;          // the map that the own player is on

  bool canWalk(Point place) const { return current() && current()->isCanWalk(place); }
  bool mapCellIsAlpha(Point place) const { return current() && current()->isAlpha(place); }
  // Lets a path end so much earlier. Only its last leg becomes shorter.
  void cutPathEnd(std::vector<Point>& path, float distance) const;

 private:
  void ready(int path);
  std::map<int, std::shared_ptr<const SceneMapInfo>> mapList_;  // by path
};
