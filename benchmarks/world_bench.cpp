// The map under the player's feet.
#include "benchmarks/bench.h"
#include "world/map/a_star.h"

static Bench paths("path search", [] {
  constexpr int SIDE = 300;
  WalkGrid grid{SIDE, SIDE, std::vector<uint8_t>(SIDE * SIDE, 1)};
  auto block = [&](int column, int row) { grid.cells[static_cast<size_t>(row * SIDE + column)] = 0; };
  for (int i = 0; i < SIDE * SIDE / 20; ++i) block(i * 7919 % SIDE, i * 104729 / SIDE % SIDE);   // trees
  for (int i = 0; i < 3; ++i) block(SIDE - 3, SIDE - 1 - i), block(SIDE - 1 - i, SIDE - 3);      // a walled corner
  AStar astar;
  astar.setSource(grid);
  Point start{20, 20}, locked{SIDE * 40 - 20, SIDE * 40 - 20}, far{SIDE * 40 - 200, SIDE * 40 - 400};
  constexpr int CELLS = 60000;                              // fewer than can be reached, so that each search looks at so many
  int64_t before = allocations();
  double search = nanoseconds([&] { astar.findPath(start, locked, CELLS); }, 1);
  figure("path search on 300x300 cells", CELLS / search * 1000, "million cells a second", ">4");
  figure("a way across 300x300 cells", nanoseconds([&] { astar.findPath(start, far, CELLS); }, 1) / 1e6, "ms", "<5");
  figure("allocations in 200 path searches", static_cast<double>(allocations() - before), "", "<1");
});
