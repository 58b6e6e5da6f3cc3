/*
 * Reads the data of a map and tells which type of cell lies under a point. The lookups rely on the
 * check in read that the grid has at least one column and row.
 */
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
  bool hasSize = map->width > 0 && map->height > 0 && map->grid.columns > 0 && map->grid.rows > 0;
  bool isValid = !in.hasFailed() && map->path == path && hasSize;
  return isValid ? map : nullptr;
}

int SceneMapInfo::blockTypeAt(Point position) const {
  // Rounding up gives cell numbers that start at 1. A point exactly at GRID_SIZE is still in
  // column 1, while 0 gives column 0 and is off the map.
  float column = std::ceil(position.x / GlobalData::GRID_SIZE);
  float row = std::ceil(position.y / GlobalData::GRID_SIZE);
  bool isOnMap = column >= 1 && row >= 1 && column <= static_cast<float>(grid.columns) && row <= static_cast<float>(grid.rows);
  if (!isOnMap) return MapBlockType::empty;
  // Cells are stored row by row: with 10 columns, row 3 and column 4 give index 23.
  return grid.cells[(static_cast<size_t>(row) - 1) * static_cast<size_t>(grid.columns) + static_cast<size_t>(column) - 1];
}

bool SceneMapInfo::isCanWalk(Point position) const { return blockTypeAt(position) != MapBlockType::empty; }
bool SceneMapInfo::isAlpha(Point position) const { return blockTypeAt(position) == MapBlockType::alpha; }
