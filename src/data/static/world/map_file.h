#pragma once
// A map's data file: its size, and where figures can walk.
#include <cstdint>
#include <vector>

// Square cells, row by row from the top, each a MapBlockType. Their sides are GlobalData::GRID_SIZE scene pixels long.
struct WalkGrid {
  int columns = 0, rows = 0;
  std::vector<uint8_t> cells;
};

struct MapFile {
  int path = 0;               // the number of the map's folder
  int width = 0, height = 0;  // scene pixels
  WalkGrid grid;
  void fields(auto& io) {
    io.int32(path).int32(width).int32(height).int16(grid.columns).int16(grid.rows);
    io.entries(grid.cells, int64_t{grid.columns} * grid.rows, [](auto& each, uint8_t& cell) { each.ubyte(cell); });
  }
};
