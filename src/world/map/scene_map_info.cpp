#include "world/map/scene_map_info.h"

#include <algorithm>
#include <cmath>

#include "core/global_data.h"
#include "data/static/world/map_block_type.h"
#include "engine/base/bytes.h"

std::shared_ptr<const SceneMapInfo> SceneMapInfo::read(std::string_view file, int path) {
  auto map = std::make_shared<SceneMapInfo>();
  ByteReader in(file);
  in.record(*map);
  bool sound = !in.failed() && map->path == path && map->width > 0 && map->height > 0 && map->grid.columns > 0 && map->grid.rows > 0;
  return sound ? map : nullptr;
}

int SceneMapInfo::cell(Point place) const {
  auto column = std::ceil(place.x / GlobalData::GRID_SIZE), row = std::ceil(place.y / GlobalData::GRID_SIZE);
  bool within = column >= 1 && row >= 1 && column <= static_cast<float>(grid.columns) && row <= static_cast<float>(grid.rows);
  if (!within) return MapBlockType::empty;
  return grid.cells[(static_cast<size_t>(row) - 1) * static_cast<size_t>(grid.columns) + static_cast<size_t>(column) - 1];
}

bool SceneMapInfo::isCanWalk(Point place) const { return cell(place) != MapBlockType::empty; }
bool SceneMapInfo::isAlpha(Point place) const { return cell(place) == MapBlockType::alpha; }
