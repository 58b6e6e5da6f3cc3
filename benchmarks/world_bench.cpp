// Measures the path search, and the change from one map to the next.
#include <algorithm>

#include "benchmarks/bench.h"
#include "benchmarks/on_tour.h"
#include "protocol/world.h"
#include "tour/tour.h"
#include "world/map/a_star.h"

static Bench paths_("path search", [] {
  constexpr int SIDE = 300;
  WalkGrid grid{SIDE, SIDE, std::vector<uint8_t>(SIDE * SIDE, 1)};
  auto block = [&](int column, int row) { grid.cells[static_cast<size_t>(row * SIDE + column)] = 0; };
  for (int i = 0; i < SIDE * SIDE / 20; ++i) block(i * 7919 % SIDE, i * 104729 / SIDE % SIDE);  // trees
  for (int i = 0; i < 3; ++i) block(SIDE - 3, SIDE - 1 - i), block(SIDE - 1 - i, SIDE - 3);     // a corner that cannot be reached
  AStar astar;
  astar.setSource(grid);
  Point start{20, 20}, locked{SIDE * 40 - 20, SIDE * 40 - 20}, far{SIDE * 40 - 200, SIDE * 40 - 400};
  constexpr int CELLS = 60000;  // fewer than can be reached, so that each search for a blocked target visits exactly this many
  double search = nanoseconds([&] { astar.findPath(start, locked, CELLS); }, 1);
  figure("path search on 300x300 cells", CELLS / search * 1000, "million cells a second", ">4");
  figure("a way across 300x300 cells", nanoseconds([&] { astar.findPath(start, far, CELLS); }, 1) / 1e6, "ms", "<5");
  int64_t before = allocations();
  for (int i = 0; i < 100; ++i) astar.findPath(start, i % 2 ? far : locked);
  int64_t made = allocations() - before;
  figure("allocations in 100 path searches", static_cast<double>(made), "", "<1");
});

static void changeMaps() {
  constexpr int CHANGES = 100, WARM = 60;
  constexpr int MAPS[] = {2002, 2003, 2004, 2005, 2006, 2007, 2008, 1001};
  // Compares the lowest memory use during this many map changes, because single values vary: figures that happen to walk by fill the
  // picture caches.
  constexpr int COMPARED = 20;
  std::vector<double> memory;
  for (int i = 0; i < CHANGES + WARM; ++i) {
    int map = i < WARM / 2 ? MAPS[static_cast<size_t>(i) % std::size(MAPS)] : i % 2 ? 1001 : 2002;
    SceneMessageSender::sendJumpMap(map);
    tour::arrive(map);
    tour::pass(0.5);
    memory.push_back(allocatedMb());
  }
  auto leastBefore = [&](int change) { return *std::min_element(memory.begin() + change - COMPARED, memory.begin() + change); };
  figure("growth of memory over 100 map changes", leastBefore(WARM + CHANGES) - leastBefore(WARM), "MB", "<0.5");
  tour::glimpse("back");
}

static Bench maps("maps", [] {
  tour::Leg leg{"maps", "bench", {}, changeMaps};
  figure("slowest frame while entering a map", slowestFrame(timeOnTour({&leg}, {.width = 1280, .height = 720})), "ms", "<16.7");
});
