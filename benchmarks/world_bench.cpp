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
  auto block = [&](int column, int row) { grid.cells[row * SIDE + column] = 0; };
  for (int i = 0; i < SIDE * SIDE / 20; ++i) block(i * 7919 % SIDE, i * 104729 / SIDE % SIDE);  // trees
  for (int i = 0; i < 3; ++i) {                                                                 // a corner that cannot be reached
    block(SIDE - 3, SIDE - 1 - i);
    block(SIDE - 1 - i, SIDE - 3);
  }
  AStar astar;
  astar.setSource(grid);
  Point start{20, 20}, unreachable{SIDE * 40 - 20, SIDE * 40 - 20}, distant{SIDE * 40 - 200, SIDE * 40 - 400};
  constexpr int MAX_CELLS = 60000;  // fewer than can be reached, so that each search for a blocked target visits exactly this many
  double search = measureNs([&] { astar.findPath(start, unreachable, MAX_CELLS); }, 1);
  printValue("path search on 300x300 cells", MAX_CELLS / search * 1000, "million cells a second", ">4");
  printValue("a way across 300x300 cells", measureNs([&] { astar.findPath(start, distant, MAX_CELLS); }, 1) / 1e6, "ms", "<5");
  int64_t before = allocationCount();
  for (int i = 0; i < 100; ++i) astar.findPath(start, i % 2 ? distant : unreachable);
  int64_t made = allocationCount() - before;
  printValue("allocations in 100 path searches", static_cast<double>(made), "", "<1");
});

static void changeMaps() {
  constexpr int MEASURED_CHANGES = 100, WARM_UP_CHANGES = 60;
  constexpr int MAPS[] = {2002, 2003, 2004, 2005, 2006, 2007, 2008, 1001};
  // Compares the lowest memory use during this many map changes, because single values vary: figures that happen to walk by fill the
  // picture caches.
  constexpr int COMPARED_CHANGES = 20;
  std::vector<double> memory;
  for (int i = 0; i < MEASURED_CHANGES + WARM_UP_CHANGES; ++i) {
    int map = i % 2 ? 1001 : 2002;
    if (i < WARM_UP_CHANGES / 2) map = MAPS[i % std::size(MAPS)];
    SceneMessageSender::sendJumpMap(map);
    tour::waitForArrival(map);
    tour::waitSeconds(0.5);
    memory.push_back(allocatedMb());
  }
  auto lowestMemoryBefore = [&](int change) {
    return *std::min_element(memory.begin() + change - COMPARED_CHANGES, memory.begin() + change);
  };
  printValue("growth of memory over 100 map changes",
             lowestMemoryBefore(WARM_UP_CHANGES + MEASURED_CHANGES) - lowestMemoryBefore(WARM_UP_CHANGES), "MB", "<0.5");
  tour::screenshotAtOnce("back");
}

static Bench maps("maps", [] {
  tour::Scenario scenario{"maps", "bench", {}, changeMaps};
  printValue("slowest frame while entering a map", slowestFrameMs(timeScenarioFrames({&scenario}, {.width = 1280, .height = 720})), "ms",
             "<16.7");
});
