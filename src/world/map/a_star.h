#pragma once
// A* pathfinding for the local player on the current map's grid. Positions are in scene pixels.
#include <optional>
#include <vector>

#include "world/map/scene_map_info.h"

class AStar {  // globalManager.astar
 public:
  static constexpr int MOST_STEPS = 8000;  // cells that a search looks around from before it gives up

  void setSource(const WalkGrid& grid);

  // From where one stands over the corners to the middle of the last cell; to one beside it when that is blocked. Empty: there
  // is no way. Good until the next search, which uses the same memory.
  const std::vector<Point>& findPath(Point start, Point end, int mostSteps = MOST_STEPS);

  // The same for a few steps: straight to the end, or around a tree, but not around a house.
  const std::vector<Point>& findNearPath(Point start, Point end);

  // The place itself if one can walk there, else the middle of a free cell near it, on the side of `from`.
  std::optional<Point> getAroundIndex2(Point place, Point from, int least = 1, int most = 5) const;

  // The place itself if one can walk there, else where one ends who sets out for it: near it, but not by a long way around.
  Point nearSide(Point place, Point from);

  bool isClear(Point from, Point to) const;  // no blocked cell between them

 private:
  struct Cell {
    int column = 0, row = 0;
    friend bool operator==(Cell, Cell) = default;
  };
  struct Reached {        // what this search knows of a cell
    uint32_t search = 0;  // the number of the search that it belongs to
    int parent = -1;      // the cell before it
    int g = 0, f = 0;     // steps so far; the same with those that are still to go
    int place = 0;        // in the open list; CLOSED when its best way is known
  };
  static constexpr int CLOSED = -1;

  bool isEmpty(int column, int row) const;
  size_t index(Cell cell) const { return static_cast<size_t>(cell.row * grid_.columns + cell.column); }
  Cell beside(Point place) const;
  std::optional<Cell> substitute(Cell end) const;
  bool search(Cell start, Cell end, int mostSteps);
  void expand(int current, Cell end);
  void put(int cell, int place);
  void rise(int place);
  int takeFirst();
  void optimizePath();
  bool sees(Cell from, Cell to) const;  // no blocked cell between them

  WalkGrid grid_;
  std::vector<Reached> reached_;
  std::vector<int> open_;    // a heap, the shortest way first
  std::vector<Cell> cells_;  // of the way
  std::vector<Point> path_;
  uint32_t search_ = 0;
};
