#include "sandbox/map/ground.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/global_data.h"
#include "core/paths.h"
#include "data/static/world/map_block_type.h"
#include "engine/services/files.h"

namespace sandbox {

constexpr int CELL = GlobalData::GRID_SIZE;

double distance(MapPoint a, MapPoint b) { return std::hypot(static_cast<double>(a.x) - b.x, static_cast<double>(a.y) - b.y); }

MapPoint between(MapPoint from, MapPoint to, double part) {
  auto way = [part](int a, int b) { return a + static_cast<int>(std::lround((b - a) * part)); };
  return {way(from.x, to.x), way(from.y, to.y)};
}

std::shared_ptr<const Ground> Ground::read(int path) {
  auto file = files::read(paths::getMapConfigPath(std::to_string(path)));
  if (!file) return {};
  auto ground = std::make_shared<Ground>();
  ByteReader in(*file);
  in.record(ground->map_);
  bool whole = !in.failed() && std::ranges::any_of(ground->map_.grid.cells, [](uint8_t cell) { return cell != MapBlockType::empty; });
  if (!whole) return {};
  ground->closePockets();
  return ground;
}

// Blocks small enclosed areas, such as a few cells between trees, because a player who started there could never leave.
void Ground::closePockets() {
  constexpr size_t PART = 10;  // a tenth of all free cells; larger enclosed areas are intended
  auto& grid = map_.grid;
  auto isFree = [&](size_t cell) { return grid.cells[cell] != MapBlockType::empty; };
  auto columns = static_cast<size_t>(grid.columns);
  std::vector<bool> seen(grid.cells.size());
  std::vector<std::vector<size_t>> areas;
  for (size_t first = 0; first < grid.cells.size(); ++first) {
    if (seen[first] || !isFree(first)) continue;
    std::vector<size_t> area;
    auto reach = [&](size_t cell) {
      if (isFree(cell) && !seen[cell]) seen[cell] = true, area.push_back(cell);
    };
    reach(first);
    for (size_t i = 0; i < area.size(); ++i) {
      size_t cell = area[i], column = cell % columns;
      if (column > 0) reach(cell - 1);
      if (column + 1 < columns) reach(cell + 1);
      if (cell >= columns) reach(cell - columns);
      if (cell + columns < grid.cells.size()) reach(cell + columns);
    }
    areas.push_back(std::move(area));
  }
  auto all = static_cast<size_t>(std::ranges::count(seen, true));
  for (auto& area : areas)
    if (area.size() * PART < all)
      for (size_t cell : area) grid.cells[cell] = MapBlockType::empty;
}

int Ground::cell(MapPoint place) const {
  auto& grid = map_.grid;
  int column = place.x / CELL, row = place.y / CELL;
  if (place.x < 0 || place.y < 0 || column >= grid.columns || row >= grid.rows) return MapBlockType::empty;
  return grid.cells[static_cast<size_t>(row * grid.columns + column)];
}

bool Ground::free(MapPoint place) const { return cell(place) != MapBlockType::empty; }

bool Ground::open(MapPoint place) const { return cell(place) == MapBlockType::full; }

bool Ground::free(MapPoint from, MapPoint to) const {
  constexpr int STEP = 10;
  int steps = static_cast<int>(distance(from, to)) / STEP + 1, blocked = 0;
  for (int i = 0; i <= steps; ++i) {
    blocked = free(between(from, to, static_cast<double>(i) / steps)) ? 0 : blocked + 1;
    if (blocked * STEP > CELL / 2) return false;
  }
  return true;
}

MapPoint Ground::nearest(MapPoint place) const {
  if (free(place)) return place;
  MapPoint best = place;
  double least = std::numeric_limits<double>::infinity();
  for (int row = 0; row < map_.grid.rows; ++row)
    for (int column = 0; column < map_.grid.columns; ++column) {
      MapPoint centre{column * CELL + CELL / 2, row * CELL + CELL / 2};
      if (double far = distance(centre, place); far < least && free(centre)) best = centre, least = far;
    }
  return best;
}

}  // namespace sandbox
