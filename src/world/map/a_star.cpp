/*
 * Finds walkable paths on a grid of cells and reduces them to a few corner points. A path request
 * converts pixels to cells, moves blocked ends to free cells, runs the search, follows the parent
 * links back from the goal and drops each cell that a straight line can skip. The node table, the
 * heap and the path buffers are members that successive searches reuse, so setSource must have set
 * the grid first. A search number marks which node entries belong to the current search. Searching
 * for the best reachable point uses the same table, but reads the costs of all cells that were
 * reached.
 */
#include "world/map/a_star.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/global_data.h"
#include "data/static/world/map_block_type.h"

namespace {
constexpr int STEP_COST = 10;  // straight or diagonal
constexpr float CELL_SIZE = GlobalData::GRID_SIZE;
constexpr int MAX_NEAR_STEPS = 40;
constexpr float MAX_COORDINATE = 100000;  // limit for coordinates, because a link in a text may contain any number

// Rounding down puts a coordinate just below 0 into cell -1, which is outside the map; a plain
// cast would give cell 0. Clamping comes first because converting a float that does not fit into
// an int is undefined.
int cellAt(float coordinate) { return static_cast<int>(std::floor(std::clamp(coordinate, -MAX_COORDINATE, MAX_COORDINATE) / CELL_SIZE)); }
Point middle(int column, int row) {
  return {(static_cast<float>(column) + 0.5f) * CELL_SIZE, (static_cast<float>(row) + 0.5f) * CELL_SIZE};
}
}  // namespace

void AStar::setSource(const WalkGrid& grid) {
  grid_ = grid;
  nodes_.assign(grid_.cells.size(), {});
  open_.reserve(grid_.cells.size());
  cells_.reserve(MAX_STEPS);
  path_.reserve(MAX_STEPS);
  // The new nodes carry number 0, and search() counts up before it writes, so no entry looks known
  // to the first search.
  searchNumber_ = 0;
}

bool AStar::isEmpty(int column, int row) const {
  // Cells outside the map count as blocked, so callers may test neighbours and line points without
  // checking the bounds.
  if (column < 0 || row < 0 || column >= grid_.columns || row >= grid_.rows) return true;
  return grid_.cells[index({column, row})] == MapBlockType::empty;
}

const std::vector<Point>& AStar::findPath(Point start, Point end, int maxSteps) {
  path_.clear();
  cells_.clear();
  Cell from{cellAt(start.x), cellAt(start.y)}, to{cellAt(end.x), cellAt(end.y)};
  // search() uses the start as an index into nodes_ without a check, so a start outside the map
  // has to stop here.
  if (from.column < 0 || from.row < 0 || from.column >= grid_.columns || from.row >= grid_.rows) return path_;
  if (isEmpty(from.column, from.row)) from = findNearestFreeCell(start);
  if (isEmpty(to.column, to.row)) {
    auto freeCell = findFreeCellAround(to);
    if (!freeCell) return path_;
    to = *freeCell;
  }
  if (!search(from, to, maxSteps)) return path_;
  // The start has parent -1, which ends the loop. With 10 columns, index 25 becomes column 5, row
  // 2. The cells come out from end to start and are reversed afterwards.
  for (int cell = static_cast<int>(index(to)); cell >= 0; cell = nodes_[cell].parent)
    cells_.push_back({cell % grid_.columns, cell / grid_.columns});
  std::ranges::reverse(cells_);
  optimizePath();
  path_[0] = start;
  // The path was checked between the middles of the cells. If the start is not in the middle of its cell, the way to the next corner may be
  // blocked. In this case, the path first leads to the middle of the start's cell.
  Point startMiddle = middle(from.column, from.row);
  if (path_.size() > 1 && start != startMiddle && !isLineFree(start, path_[1])) path_.insert(path_.begin() + 1, startMiddle);
  return path_;
}

const std::vector<Point>& AStar::findNearPath(Point start, Point end) {
  // The limit of 40 expanded cells is what makes a long way round fail with an empty path.
  if (!isLineFree(start, end)) return findPath(start, end, MAX_NEAR_STEPS);
  path_.assign({start, end});
  return path_;
}

bool AStar::isLineFree(Point from, Point to) const {
  // The samples are less than a quarter of a cell apart: a line of 2 cells gives 9 steps, and
  // points 1 to 8 are tested. The two ends are not tested.
  int steps = static_cast<int>(std::hypot(to.x - from.x, to.y - from.y) / CELL_SIZE * 4) + 1;
  for (int i = 1; i < steps; ++i) {
    Point point = from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps));
    if (isEmpty(cellAt(point.x), cellAt(point.y))) return false;
  }
  return true;
}

// Needed because a figure that brushes past a corner may stand in a blocked cell.
AStar::Cell AStar::findNearestFreeCell(Point point) const {
  Cell centre{cellAt(point.x), cellAt(point.y)}, nearest = centre;
  // Distances are measured to the exact point, not to its cell, so the side on which the figure
  // stands decides. If no cell qualifies, the blocked cell itself is returned, and callers have to
  // expect that.
  float minDistance = 2 * CELL_SIZE;
  for (int row = centre.row - 1; row <= centre.row + 1; ++row)
    for (int column = centre.column - 1; column <= centre.column + 1; ++column) {
      Point offset = middle(column, row) - point;
      float distance = std::hypot(offset.x, offset.y);
      if (distance >= minDistance || isEmpty(column, row)) continue;
      minDistance = distance;
      nearest = {column, row};
    }
  return nearest;
}

// The first free cell in the rings around a blocked one.
std::optional<AStar::Cell> AStar::findFreeCellAround(Cell end) const {
  for (int radius = 1;; ++radius) {
    // Clamping also serves cells outside the map. Around column -5, row 3, the first ring gives
    // left = 0 and therefore tests column 0 in rows 2 to 4, if the map has them.
    int top = std::max(end.row - radius, 0), bottom = std::min(end.row + radius, grid_.rows - 1);
    int left = std::max(end.column - radius, 0), right = std::min(end.column + radius, grid_.columns - 1);
    for (int row : {top, bottom})
      for (int column = left; column <= right; ++column)
        if (!isEmpty(column, row)) return Cell{column, row};
    for (int column : {left, right})
      for (int row = top; row <= bottom; ++row)
        if (!isEmpty(column, row)) return Cell{column, row};
    // Once the ring reaches past the map on all four sides, larger rings would repeat the same
    // border cells, and the endless loop must stop.
    bool hasCheckedRows = end.row - radius <= 0 && end.row + radius >= grid_.rows - 1;
    bool hasCheckedColumns = end.column - radius <= 0 && end.column + radius >= grid_.columns - 1;
    if (hasCheckedRows && hasCheckedColumns) return {};
  }
}

bool AStar::search(Cell start, Cell end, int maxSteps) {
  // A new number makes the entries of earlier searches invalid at once, without clearing the whole
  // table.
  ++searchNumber_;
  open_.clear();
  int first = static_cast<int>(index(start));
  nodes_[index(start)] = {searchNumber_};
  open_.push_back(first);
  const Node& goal = nodes_[index(end)];
  for (int steps = 1; !open_.empty() && steps <= maxSteps; ++steps) {
    expand(takeBest(), end);
    // The goal counts as reached when it is taken from the heap, not when it is first seen. The
    // number must match too, because CLOSED may be left over from an earlier search.
    if (goal.searchNumber == searchNumber_ && goal.heapIndex == CLOSED) return true;
  }
  return false;
}

void AStar::expand(int current, Cell end) {
  int column = current % grid_.columns, row = current / grid_.columns;
  int g = nodes_[current].g + STEP_COST;
  for (int y = std::max(row - 1, 0); y <= std::min(row + 1, grid_.rows - 1); ++y)
    for (int x = std::max(column - 1, 0); x <= std::min(column + 1, grid_.columns - 1); ++x) {
      int cell = y * grid_.columns + x;
      Node& next = nodes_[cell];
      bool isKnown = next.searchNumber == searchNumber_;
      if (isKnown && (next.heapIndex == CLOSED || next.g <= g)) continue;
      if (isEmpty(x, y)) continue;
      bool isDiagonal = x != column && y != row;
      if (isDiagonal && (isEmpty(column, y) || isEmpty(x, row))) continue;  // no diagonal steps past blocked corners
      if (isKnown) {
        // The estimate in f stays the same and only the cost so far changes: if g falls from 40 to
        // 30, f falls from 70 to 60. This needs the old g, so it comes before the assignment.
        next.f += g - next.g;
        next.g = g;
        next.parent = current;
      } else {
        // Counts columns plus rows although a diagonal step costs the same as a straight one: 3
        // columns and 3 rows away gives 60, while three diagonal steps cost 30. This pulls the
        // search towards the goal, but the path found is not necessarily the shortest.
        int h = (std::abs(x - end.column) + std::abs(y - end.row)) * STEP_COST;
        // The heap index is the size before push_back, which is exactly where the cell is then
        // put. siftUp relies on it.
        next = {searchNumber_, current, g, g + h, static_cast<int>(open_.size())};
        open_.push_back(cell);
      }
      siftUp(next.heapIndex);
    }
}

// Heap and nodes refer to each other, so moves within the heap go through here to keep both sides
// equal.
void AStar::setHeapEntry(int cell, int heapIndex) {
  open_[heapIndex] = cell;
  nodes_[cell].heapIndex = heapIndex;
}

// Moves parents with a higher f down and writes the cell once at the end. It suffices after a cost
// was lowered, because an entry can then only rise.
void AStar::siftUp(int heapIndex) {
  int cell = open_[heapIndex];
  int f = nodes_[cell].f;
  while (heapIndex > 0) {
    int parentIndex = (heapIndex - 1) / 2;
    int parent = open_[parentIndex];
    if (f >= nodes_[parent].f) break;
    setHeapEntry(parent, heapIndex);
    heapIndex = parentIndex;
  }
  setHeapEntry(cell, heapIndex);
}

// Needs a heap that is not empty. The last entry fills the gap at the top and sinks while a child
// has a lower f.
int AStar::takeBest() {
  int first = open_.front(), last = open_.back();
  open_.pop_back();
  nodes_[first].heapIndex = CLOSED;
  int size = static_cast<int>(open_.size()), heapIndex = 0;
  // If the heap held a single cell, first and last are the same, and going on would overwrite its
  // CLOSED mark.
  if (size == 0) return first;
  auto f = [&](int entry) { return nodes_[open_[entry]].f; };
  const int lastF = nodes_[last].f;
  while (true) {
    int child = 2 * heapIndex + 1;
    if (child + 1 < size && f(child + 1) < f(child)) ++child;
    if (child >= size || f(child) >= lastF) break;
    setHeapEntry(open_[child], heapIndex);
    heapIndex = child;
  }
  setHeapEntry(last, heapIndex);
  return first;
}

// Reduces the cells to the corners of the path: each is the last cell visible from the previous corner.
void AStar::optimizePath() {
  Cell anchor = cells_.front();
  path_.push_back(middle(anchor.column, anchor.row));
  // If A sees C but not D in the cells A, B, C, D, then C becomes the next corner, and the path is
  // A, C, D.
  for (size_t i = 1; i + 1 < cells_.size(); ++i)
    if (!isLineFree(anchor, cells_[i + 1])) {
      anchor = cells_[i];
      path_.push_back(middle(anchor.column, anchor.row));
    }
  if (cells_.size() > 1) path_.push_back(middle(cells_.back().column, cells_.back().row));
}

bool AStar::isLineFree(Cell from, Cell to) const {
  // Makes the line run from left to right, so that only the row direction needs a sign.
  if (from.column >= to.column) std::swap(from, to);
  int across = to.column - from.column, down = std::abs(to.row - from.row);
  int sign = to.row > from.row ? 1 : -1;
  if (across == down) {  // a diagonal also touches the cells beside it
    for (int i = 0; i <= across; ++i)
      for (int x = std::max(i - 1, 0); x <= std::min(i + 1, across); ++x)
        if (isEmpty(from.column + x, from.row + sign * i)) return false;
    return true;
  }
  // Steps along the longer side; `aside` grows where the line crosses into the next row of cells.
  int along = std::max(across, down), slope = std::min(across, down);
  auto isStepBlocked = [&](int i, int aside) {
    return across > down ? isEmpty(from.column + i, from.row + sign * aside) : isEmpty(from.column + aside, from.row + sign * i);
  };
  if (isStepBlocked(0, 0)) return false;
  for (int i = 1, aside = 0; i <= along; ++i) {
    // Tells whether the line is inside row `aside` at a cell border, where `twice` is twice the
    // distance from the start. Everything is multiplied by 2 * along to stay in whole numbers.
    // With along = 3 and slope = 1, the tested cells are (0,0), (1,0), (1,1), (2,1) and (3,1).
    auto within = [&](int twice) { return (2 * aside - 1) * along < twice * slope && twice * slope < (2 * aside + 1) * along; };
    bool entersHere = within(2 * i - 1), leavesHere = within(2 * i + 1);
    if ((entersHere || leavesHere) && isStepBlocked(i, aside)) return false;
    if (leavesHere) continue;
    ++aside;
    if (isStepBlocked(i, aside)) return false;
  }
  return true;
}

std::optional<Point> AStar::getAroundIndex2(Point point, Point from, int minCells, int maxCells) const {
  int column = cellAt(point.x), row = cellAt(point.y);
  if (!isEmpty(column, row)) return point;
  int toColumn = cellAt(from.x) - column, toRow = cellAt(from.y) - row;
  // With both in the same cell there is no side to prefer, so the point is returned unchanged.
  if (toColumn == 0 && toRow == 0) return point;
  for (int radius = minCells; radius <= maxCells; ++radius) {
    int top = std::max(row - radius, 0), bottom = std::min(row + radius, grid_.rows - 1);
    int left = std::max(column - radius, 0), right = std::min(column + radius, grid_.columns - 1);
    // Of the cells at this distance, tries those on the sides facing `from` first, then those on the adjacent sides.
    int nearColumn = toColumn > 0 ? right : left, nearRow = toRow > 0 ? bottom : top;
    if (toColumn != 0)
      for (int y = top; y <= bottom; ++y)
        if (!isEmpty(nearColumn, y)) return middle(nearColumn, y);
    if (toRow != 0)
      for (int x = left; x <= right; ++x)
        if (!isEmpty(x, nearRow)) return middle(x, nearRow);
    if (toRow == 0)
      for (int x = std::min(column, nearColumn); x <= std::max(column, nearColumn); ++x)
        for (int y : {top, bottom})
          if (!isEmpty(x, y)) return middle(x, y);
    if (toColumn == 0)
      for (int y = std::min(row, nearRow); y <= std::max(row, nearRow); ++y)
        for (int x : {left, right})
          if (!isEmpty(x, y)) return middle(x, y);
  }
  return {};
}

Point AStar::findReachablePoint(Point point, Point from) {
  constexpr float MAX_DETOUR_PER_STEP = 5;  // the player walks up to 5 steps more to end one step nearer to `point`
  Cell start = findNearestFreeCell(from);
  if (isEmpty(start.column, start.row)) return point;
  Cell target{std::clamp(cellAt(point.x), 0, grid_.columns - 1), std::clamp(cellAt(point.y), 0, grid_.rows - 1)};
  if (!isEmpty(target.column, target.row)) return point;
  // The target is blocked, so this search cannot succeed and its result is ignored. It serves to
  // fill nodes_ with the cost of the cells that can be reached within MAX_STEPS.
  search(start, target, MAX_STEPS);
  Point best = from;
  // The cost of staying put, which a cell has to beat. At 10 cells from the point, staying costs
  // 50 cells. Walking 4 cells to end 7 away costs 4 + 35 = 39 and wins, but walking 20 for the
  // same end costs 55 and loses.
  float minCost = MAX_DETOUR_PER_STEP * std::hypot(point.x - from.x, point.y - from.y);
  for (int cell = 0; cell < std::ssize(nodes_); ++cell) {
    // Entries with another number are from earlier searches or untouched, so their costs do not
    // apply to this start.
    if (nodes_[cell].searchNumber != searchNumber_) continue;
    Point end = middle(cell % grid_.columns, cell / grid_.columns);
    float walkDistance = static_cast<float>(nodes_[cell].g) * CELL_SIZE / STEP_COST;
    float cost = walkDistance + MAX_DETOUR_PER_STEP * std::hypot(point.x - end.x, point.y - end.y);
    if (cost >= minCost) continue;
    minCost = cost;
    best = end;
  }
  return best;
}
