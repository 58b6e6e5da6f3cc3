#pragma once
// A* pathfinding for the local player on the current map's grid. Positions are in scene pixels.
#include <optional>
#include <vector>

#include "world/map/scene_map_info.h"

class AStar {  // the instance is globalManager.astar
 public:
  static constexpr int MOST_STEPS = 8000;  // number of cells that a search expands before it gives up

  void setSource(const WalkGrid& grid);

  // Returns `start`, the corners of the path and its last point: the middle of the cell at `end`, or of a free cell near it if that cell is
  // blocked. Empty if there is no path. The result is valid until the next search, which uses the same memory.
  const std::vector<Point>& findPath(Point start, Point end, int mostSteps = MOST_STEPS);

  // A path over a short distance: straight, or around a small obstacle such as a tree, but not around a house.
  const std::vector<Point>& findNearPath(Point start, Point end);

  // The place itself if it is walkable, otherwise the middle of a free cell on the side of `from`, `least` to `most` cells away. nullopt if
  // there is none.
  std::optional<Point> getAroundIndex2(Point place, Point from, int least = 1, int most = 5) const;

  // The place itself if it is walkable, otherwise the best reachable point near it that needs no long detour from `from`.
  Point nearSide(Point place, Point from);

  bool isClear(Point from, Point to) const;  // no blocked cell lies between the two points

 private:
  struct Cell {
    int column = 0, row = 0;
    friend bool operator==(Cell, Cell) = default;
  };
  struct Reached {        // what the search knows about a cell
    uint32_t search = 0;  // number of the search that wrote this entry
    int parent = -1;      // index of the previous cell on the path
    int g = 0, f = 0;     // g: cost so far; f: g plus the estimated remaining cost
    int place = 0;        // position in the open list; CLOSED once the best path to the cell is known
  };
  static constexpr int CLOSED = -1;

  bool isEmpty(int column, int row) const;  // the cell has no ground, so nobody can walk there
  size_t index(Cell cell) const { return static_cast<size_t>(cell.row * grid_.columns + cell.column); }
  Cell beside(Point place) const;
  std::optional<Cell> substitute(Cell end) const;
  bool search(Cell start, Cell end, int mostSteps);
  void expand(int current, Cell end);
  void put(int cell, int place);
  void rise(int place);
  int takeFirst();
  void optimizePath();
  bool sees(Cell from, Cell to) const;  // no blocked cell lies between the two cells

  WalkGrid grid_;
  std::vector<Reached> reached_;
  std::vector<int> open_;    // a heap with the lowest f first
  std::vector<Cell> cells_;  // cells of the path found
  std::vector<Point> path_;
  uint32_t search_ = 0;
};
