#pragma once
// A* pathfinding for the local player on the current map's grid. Positions are in scene pixels.
#include <optional>
#include <vector>

#include "world/map/scene_map_info.h"

class AStar {  // the instance is globalManager.astar
 public:
  static constexpr int MAX_STEPS = 8000;  // number of cells that a search expands before it gives up

  void setSource(const WalkGrid& grid);

  // Returns `start`, the corners of the path and its last point: the middle of the cell at `end`, or of a free cell near it if that cell is
  // blocked. Empty if there is no path. The result is valid until the next search, which uses the same memory.
  const std::vector<Point>& findPath(Point start, Point end, int maxSteps = MAX_STEPS);

  // A path over a short distance: straight, or around a small obstacle such as a tree, but not around a house.
  const std::vector<Point>& findNearPath(Point start, Point end);

  // `point` itself if it is walkable, otherwise the middle of a free cell on the side of `from`, at most `maxCells` away.
  std::optional<Point> getAroundIndex2(Point point, Point from, int minCells = 1, int maxCells = 5) const;

  // `point` itself if it is walkable, otherwise the best reachable point near it that needs no long detour from `from`.
  Point findReachablePoint(Point point, Point from);

  bool isLineFree(Point from, Point to) const;

 private:
  struct Cell {
    int column = 0, row = 0;
    friend bool operator==(Cell, Cell) = default;
  };
  struct Node {                 // what the search knows about a cell
    uint32_t searchNumber = 0;  // of the search that wrote this entry
    int parent = -1;            // index of the previous cell on the path
    int g = 0;                  // cost so far
    int f = 0;                  // g plus the estimated remaining cost
    int heapIndex = 0;          // position in open_; CLOSED once the best path to the cell is known
  };
  static constexpr int CLOSED = -1;

  bool isEmpty(int column, int row) const;  // the cell has no ground, so nobody can walk there
  size_t index(Cell cell) const { return static_cast<size_t>(cell.row * grid_.columns + cell.column); }
  Cell findNearestFreeCell(Point point) const;
  std::optional<Cell> findFreeCellAround(Cell end) const;
  bool search(Cell start, Cell end, int maxSteps);
  void expand(int current, Cell end);
  void setHeapEntry(int cell, int heapIndex);
  void siftUp(int heapIndex);
  int takeBest();
  void optimizePath();
  bool isLineFree(Cell from, Cell to) const;

  WalkGrid grid_;
  std::vector<Node> nodes_;
  std::vector<int> open_;    // a heap with the lowest f first
  std::vector<Cell> cells_;  // cells of the path found
  std::vector<Point> path_;
  uint32_t searchNumber_ = 0;
};
