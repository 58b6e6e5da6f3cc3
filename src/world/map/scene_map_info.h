#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

// The cells of a map, row by row from the top, each a MapBlockType.
struct WalkGrid {
  int columns = 0, rows = 0;
  std::vector<uint8_t> cells;
};

// The size of a map, and where one may walk on it.
struct SceneMapInfo {
  int path = 0, width = 0, height = 0;
  WalkGrid grid;

  static std::shared_ptr<const SceneMapInfo> read(std::string_view file, int path);   // none: broken, or of another map
  void fields(auto& io) {
    io.int32(path).int32(width).int32(height).int16(grid.columns).int16(grid.rows);
    io.entries(grid.cells, int64_t{grid.columns} * grid.rows, [](auto& each, uint8_t& cell) { each.ubyte(cell); });
  }

  // A point on the line between two cells belongs to the upper or left one.
  bool isCanWalk(Point place) const;
  bool isAlpha(Point place) const;                          // a figure there is drawn half hidden
  int maxServerGridCountX() const;                          // cells that the server reports on
  int maxServerGridCountY() const;

 private:
  int cell(Point place) const;
};
