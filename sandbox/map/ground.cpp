/*
 * Holds a map's grid and answers where a figure can stand and whether a straight way is open.
 * Cells of type empty are blocked; the other types are free. Ground::read first blocks small
 * enclosed areas, then computes the middle from what is left, and hands the object out as const.
 * Questions about places go through blockTypeAt, which treats everything outside the grid as
 * blocked.
 */
#include "sandbox/map/ground.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/global_data.h"
#include "core/paths.h"
#include "data/static/world/map_block_type.h"
#include "engine/services/files.h"

namespace sandbox {

constexpr int CELL_SIZE = GlobalData::GRID_SIZE;

double distance(MapPoint a, MapPoint b) { return std::hypot(static_cast<double>(a.x) - b.x, static_cast<double>(a.y) - b.y); }

MapPoint pointBetween(MapPoint from, MapPoint to, double ratio) {
  // Halves are rounded away from zero, so direction matters: halfway from 0 to 25 is 13, but from
  // 25 to 0 it is 12.
  auto interpolate = [ratio](int a, int b) { return a + static_cast<int>(std::lround((b - a) * ratio)); };
  return {interpolate(from.x, to.x), interpolate(from.y, to.y)};
}

std::shared_ptr<const Ground> Ground::read(int path) {
  auto file = files::read(paths::getMapConfigPath(std::to_string(path)));
  if (!file) return {};
  auto ground = std::make_shared<Ground>();
  ByteReader in(*file);
  in.record(ground->map_);
  bool hasFreeCells = std::ranges::any_of(ground->map_.grid.cells, [](uint8_t cell) { return cell != MapBlockType::empty; });
  if (in.hasFailed() || !hasFreeCells) return {};
  // Has to come before findMiddle, which would otherwise count cells that are about to be blocked.
  ground->blockEnclosedAreas();
  ground->middle_ = ground->findMiddle();
  return ground;
}

// Blocks small enclosed areas, such as a few cells between trees, because a player who started there could never leave.
void Ground::blockEnclosedAreas() {
  constexpr size_t MIN_INTENDED_PERCENT = 10;  // of all free cells; larger enclosed areas are intended
  auto& cells = map_.grid.cells;
  std::vector<bool> isVisited(cells.size());
  std::vector<std::vector<size_t>> areas;
  for (size_t cell = 0; cell < cells.size(); ++cell)
    if (!isVisited[cell] && cells[cell] != MapBlockType::empty) areas.push_back(visitArea(cell, isVisited));
  auto freeCells = static_cast<size_t>(std::ranges::count(isVisited, true));
  for (auto& area : areas) {
    // Of 1000 free cells, an area of 100 stays and one of 99 is blocked.
    bool isIntended = area.size() * 100 >= freeCells * MIN_INTENDED_PERCENT;
    if (isIntended) continue;
    for (size_t cell : area) cells[cell] = MapBlockType::empty;
  }
}

// A flood fill in which `area` is both result and queue. Cells that touch only at a corner are not
// connected.
std::vector<size_t> Ground::visitArea(size_t firstCell, std::vector<bool>& isVisited) const {
  auto& cells = map_.grid.cells;
  auto columns = static_cast<size_t>(map_.grid.columns);
  std::vector<size_t> area;
  auto visit = [&](size_t cell) {
    if (isVisited[cell] || cells[cell] == MapBlockType::empty) return;
    isVisited[cell] = true;
    area.push_back(cell);
  };
  visit(firstCell);
  for (size_t i = 0; i < area.size(); ++i) {  // visit() makes `area` longer
    size_t cell = area[i], column = cell % columns;
    // The column checks prevent wrapping: with 10 columns, cell 20 begins row 2, while cell 19 is
    // the far end of row 1.
    if (column > 0) visit(cell - 1);
    if (column + 1 < columns) visit(cell + 1);
    if (cell >= columns) visit(cell - columns);
    if (cell + columns < cells.size()) visit(cell + columns);
  }
  return area;
}

MapPoint Ground::findMiddle() const {
  auto columns = static_cast<size_t>(map_.grid.columns);
  size_t freeCells = 0, rowSum = 0;
  for (size_t cell = 0; cell < map_.grid.cells.size(); ++cell) {
    if (map_.grid.cells[cell] == MapBlockType::empty) continue;
    ++freeCells;
    rowSum += cell / columns;
  }
  // Multiplying before dividing keeps fractions of a row: free cells in rows 4 and 5 alone give
  // 4.5 cells plus a half, the border between the two rows.
  return nearestFree({map_.width / 2, static_cast<int>(rowSum * CELL_SIZE / std::max<size_t>(freeCells, 1)) + CELL_SIZE / 2});
}

int Ground::blockTypeAt(MapPoint place) const {
  auto& grid = map_.grid;
  int column = place.x / CELL_SIZE, row = place.y / CELL_SIZE;
  // Negative coordinates need their own test, because division rounds towards zero and would put
  // -1 into column 0.
  bool isOutside = place.x < 0 || place.y < 0 || column >= grid.columns || row >= grid.rows;
  if (isOutside) return MapBlockType::empty;
  return grid.cells[row * grid.columns + column];
}

bool Ground::isFree(MapPoint place) const { return blockTypeAt(place) != MapBlockType::empty; }

bool Ground::isUncovered(MapPoint place) const { return blockTypeAt(place) == MapBlockType::full; }

bool Ground::isLineFree(MapPoint from, MapPoint to) const {
  constexpr int STEP_DISTANCE = 10;
  // The added 1 prevents a division by zero for equal points. A distance of 95 gives 10 steps of
  // 9.5.
  int steps = static_cast<int>(distance(from, to)) / STEP_DISTANCE + 1;
  int blockedSteps = 0;  // in a row
  for (int i = 0; i <= steps; ++i) {
    blockedSteps = isFree(pointBetween(from, to, static_cast<double>(i) / steps)) ? 0 : blockedSteps + 1;
    if (blockedSteps * STEP_DISTANCE > CELL_SIZE / 2) return false;
  }
  return true;
}

// Returns a free place unchanged, otherwise the centre of the nearest free cell. If no cell is
// free, the blocked place itself comes back.
MapPoint Ground::nearestFree(MapPoint place) const {
  if (isFree(place)) return place;
  MapPoint nearest = place;
  double shortest = std::numeric_limits<double>::infinity();
  for (int row = 0; row < map_.grid.rows; ++row)
    for (int column = 0; column < map_.grid.columns; ++column) {
      MapPoint centre{column * CELL_SIZE + CELL_SIZE / 2, row * CELL_SIZE + CELL_SIZE / 2};
      double centreDistance = distance(centre, place);
      if (centreDistance >= shortest || !isFree(centre)) continue;
      nearest = centre;
      shortest = centreDistance;
    }
  return nearest;
}

}  // namespace sandbox
