#include "world/map/a_star.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/global_data.h"
#include "data/static/world/map_block_type.h"

namespace {
constexpr int STEP = 10;  // the cost of a step, straight or diagonal
constexpr float SIZE = GlobalData::GRID_SIZE;
constexpr int FEW_STEPS = 40;
constexpr float FARTHEST = 100000;  // limit for coordinates, because a link in a text may contain any number

int cellAt(float place) { return static_cast<int>(std::floor(std::clamp(place, -FARTHEST, FARTHEST) / SIZE)); }
Point middle(int column, int row) { return {(static_cast<float>(column) + 0.5f) * SIZE, (static_cast<float>(row) + 0.5f) * SIZE}; }
}  // namespace

void AStar::setSource(const WalkGrid& grid) {
  grid_ = grid;
  reached_.assign(grid_.cells.size(), {});
  open_.reserve(grid_.cells.size());
  cells_.reserve(MOST_STEPS);
  path_.reserve(MOST_STEPS);
  search_ = 0;
}

bool AStar::isEmpty(int column, int row) const {
  if (column < 0 || row < 0 || column >= grid_.columns || row >= grid_.rows) return true;
  return grid_.cells[index({column, row})] == MapBlockType::empty;
}

const std::vector<Point>& AStar::findPath(Point start, Point end, int mostSteps) {
  path_.clear();
  cells_.clear();
  Cell from{cellAt(start.x), cellAt(start.y)}, to{cellAt(end.x), cellAt(end.y)};
  if (from.column < 0 || from.row < 0 || from.column >= grid_.columns || from.row >= grid_.rows) return path_;
  if (isEmpty(from.column, from.row)) from = beside(start);
  if (isEmpty(to.column, to.row)) {
    auto other = substitute(to);
    if (!other) return path_;
    to = *other;
  }
  if (!search(from, to, mostSteps)) return path_;
  for (int cell = static_cast<int>(index(to)); cell >= 0; cell = reached_[static_cast<size_t>(cell)].parent)
    cells_.push_back({cell % grid_.columns, cell / grid_.columns});
  std::ranges::reverse(cells_);
  optimizePath();
  path_[0] = start;
  // The path was checked between the middles of the cells. If the start is not in the middle of its cell, the way to the next corner may be
  // blocked. In this case, the path first leads to the middle of the start's cell.
  Point own = middle(from.column, from.row);
  if (path_.size() > 1 && start != own && !isClear(start, path_[1])) path_.insert(path_.begin() + 1, own);
  return path_;
}

const std::vector<Point>& AStar::findNearPath(Point start, Point end) {
  if (!isClear(start, end)) return findPath(start, end, FEW_STEPS);
  path_.assign({start, end});
  return path_;
}

bool AStar::isClear(Point from, Point to) const {
  int steps = static_cast<int>(std::hypot(to.x - from.x, to.y - from.y) / SIZE * 4) + 1;
  for (int i = 1; i < steps; ++i) {
    Point place = from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps));
    if (isEmpty(cellAt(place.x), cellAt(place.y))) return false;
  }
  return true;
}

// Returns the free cell nearest to `place`, because a figure that brushes past a corner may stand in a blocked cell.
AStar::Cell AStar::beside(Point place) const {
  Cell own{cellAt(place.x), cellAt(place.y)}, best = own;
  float least = 2 * SIZE;
  for (int row = own.row - 1; row <= own.row + 1; ++row)
    for (int column = own.column - 1; column <= own.column + 1; ++column) {
      Point away = middle(column, row) - place;
      float far = std::hypot(away.x, away.y);
      if (far < least && !isEmpty(column, row)) least = far, best = {column, row};
    }
  return best;
}

// The first free cell in the rings around a blocked one.
std::optional<AStar::Cell> AStar::substitute(Cell end) const {
  for (int radius = 1;; ++radius) {
    int top = std::max(end.row - radius, 0), bottom = std::min(end.row + radius, grid_.rows - 1);
    int left = std::max(end.column - radius, 0), right = std::min(end.column + radius, grid_.columns - 1);
    for (int row : {top, bottom})
      for (int column = left; column <= right; ++column)
        if (!isEmpty(column, row)) return Cell{column, row};
    for (int column : {left, right})
      for (int row = top; row <= bottom; ++row)
        if (!isEmpty(column, row)) return Cell{column, row};
    bool all =
        end.row - radius <= 0 && end.column - radius <= 0 && end.row + radius >= grid_.rows - 1 && end.column + radius >= grid_.columns - 1;
    if (all) return {};
  }
}

bool AStar::search(Cell start, Cell end, int mostSteps) {
  ++search_;
  open_.clear();
  int first = static_cast<int>(index(start));
  reached_[index(start)] = {search_};
  open_.push_back(first);
  const Reached& goal = reached_[index(end)];
  for (int steps = 1; !open_.empty() && steps <= mostSteps; ++steps) {
    expand(takeFirst(), end);
    if (goal.search == search_ && goal.place == CLOSED) return true;
  }
  return false;
}

void AStar::expand(int current, Cell end) {
  int column = current % grid_.columns, row = current / grid_.columns;
  int g = reached_[static_cast<size_t>(current)].g + STEP;
  for (int y = std::max(row - 1, 0); y <= std::min(row + 1, grid_.rows - 1); ++y)
    for (int x = std::max(column - 1, 0); x <= std::min(column + 1, grid_.columns - 1); ++x) {
      int cell = y * grid_.columns + x;
      Reached& next = reached_[static_cast<size_t>(cell)];
      bool known = next.search == search_;
      if (known && (next.place == CLOSED || next.g <= g)) continue;
      if (isEmpty(x, y)) continue;
      if (x != column && y != row && (isEmpty(column, y) || isEmpty(x, row))) continue;  // no diagonal steps past blocked corners
      if (known) {
        next.f += g - next.g;
        next.g = g;
        next.parent = current;
      } else {
        int h = (std::abs(x - end.column) + std::abs(y - end.row)) * STEP;
        next = {search_, current, g, g + h, static_cast<int>(open_.size())};
        open_.push_back(cell);
      }
      rise(next.place);
    }
}

void AStar::put(int cell, int place) {
  open_[static_cast<size_t>(place)] = cell;
  reached_[static_cast<size_t>(cell)].place = place;
}

void AStar::rise(int place) {
  int cell = open_[static_cast<size_t>(place)], f = reached_[static_cast<size_t>(cell)].f;
  while (place > 0) {
    int parent = (place - 1) / 2, above = open_[static_cast<size_t>(parent)];
    if (f >= reached_[static_cast<size_t>(above)].f) break;
    put(above, place);
    place = parent;
  }
  put(cell, place);
}

int AStar::takeFirst() {
  int first = open_.front(), last = open_.back();
  open_.pop_back();
  reached_[static_cast<size_t>(first)].place = CLOSED;
  int size = static_cast<int>(open_.size()), place = 0;
  if (size == 0) return first;
  auto f = [&](int at) { return reached_[static_cast<size_t>(open_[static_cast<size_t>(at)])].f; };
  for (int sinking = reached_[static_cast<size_t>(last)].f;;) {
    int child = 2 * place + 1;
    if (child + 1 < size && f(child + 1) < f(child)) ++child;
    if (child >= size || f(child) >= sinking) break;
    put(open_[static_cast<size_t>(child)], place);
    place = child;
  }
  put(last, place);
  return first;
}

// Reduces the cells to the corners of the path: each is the last cell visible from the previous corner.
void AStar::optimizePath() {
  Cell anchor = cells_.front();
  path_.push_back(middle(anchor.column, anchor.row));
  for (size_t i = 1; i + 1 < cells_.size(); ++i)
    if (!sees(anchor, cells_[i + 1])) {
      anchor = cells_[i];
      path_.push_back(middle(anchor.column, anchor.row));
    }
  if (cells_.size() > 1) path_.push_back(middle(cells_.back().column, cells_.back().row));
}

bool AStar::sees(Cell from, Cell to) const {
  if (from.column >= to.column) std::swap(from, to);
  int across = to.column - from.column, down = std::abs(to.row - from.row), sign = to.row > from.row ? 1 : -1;
  if (across == down) {  // a diagonal also touches the cells beside it
    for (int i = 0; i <= across; ++i)
      for (int x = std::max(i - 1, 0); x <= std::min(i + 1, across); ++x)
        if (isEmpty(from.column + x, from.row + sign * i)) return false;
    return true;
  }
  // Steps along the longer side; `aside` grows where the line crosses into the next row of cells.
  int along = std::max(across, down), slope = std::min(across, down);
  auto blocked = [&](int i, int aside) {
    return across > down ? isEmpty(from.column + i, from.row + sign * aside) : isEmpty(from.column + aside, from.row + sign * i);
  };
  if (blocked(0, 0)) return false;
  for (int i = 1, aside = 0; i <= along; ++i) {
    auto within = [&](int twice) { return (2 * aside - 1) * along < twice * slope && twice * slope < (2 * aside + 1) * along; };
    bool entry = within(2 * i - 1), exit = within(2 * i + 1);
    if ((entry || exit) && blocked(i, aside)) return false;
    if (!exit && blocked(i, ++aside)) return false;
  }
  return true;
}

std::optional<Point> AStar::getAroundIndex2(Point place, Point from, int least, int most) const {
  int column = cellAt(place.x), row = cellAt(place.y);
  if (!isEmpty(column, row)) return place;
  int toColumn = cellAt(from.x) - column, toRow = cellAt(from.y) - row;
  if (toColumn == 0 && toRow == 0) return place;
  for (int radius = least; radius <= most; ++radius) {
    int top = std::max(row - radius, 0), bottom = std::min(row + radius, grid_.rows - 1);
    int left = std::max(column - radius, 0), right = std::min(column + radius, grid_.columns - 1);
    std::optional<Point> found;
    auto free = [&](int x, int y) {
      if (isEmpty(x, y)) return false;
      found = middle(x, y);
      return true;
    };
    // Of the cells at this distance, tries those on the sides facing `from` first, then those on the adjacent sides.
    int x = toColumn > 0 ? right : left, y = toRow > 0 ? bottom : top;
    if (toColumn != 0)
      for (int at = top; at <= bottom; ++at)
        if (free(x, at)) return found;
    if (toRow != 0)
      for (int at = left; at <= right; ++at)
        if (free(at, y)) return found;
    if (toRow == 0)
      for (int at = std::min(column, x); at <= std::max(column, x); ++at)
        if (free(at, top) || free(at, bottom)) return found;
    if (toColumn == 0)
      for (int at = std::min(row, y); at <= std::max(row, y); ++at)
        if (free(left, at) || free(right, at)) return found;
  }
  return {};
}

Point AStar::nearSide(Point place, Point from) {
  constexpr float FOR_A_STEP = 5;  // the player walks up to 5 steps more to end one step nearer to `place`
  Cell own = beside(from);
  if (isEmpty(own.column, own.row)) return place;
  Cell aim{std::clamp(cellAt(place.x), 0, grid_.columns - 1), std::clamp(cellAt(place.y), 0, grid_.rows - 1)};
  if (!isEmpty(aim.column, aim.row)) return place;
  search(own, aim, MOST_STEPS);
  Point best = from;
  float least = FOR_A_STEP * std::hypot(place.x - from.x, place.y - from.y);
  for (int cell = 0; auto& reached : reached_) {
    Point end = middle(cell % grid_.columns, cell / grid_.columns);
    ++cell;
    if (reached.search != search_) continue;
    float effort = static_cast<float>(reached.g) * SIZE / STEP + FOR_A_STEP * std::hypot(place.x - end.x, place.y - end.y);
    if (effort < least) least = effort, best = end;
  }
  return best;
}
