/*
 * Checks route finding on small letter maps whose cells measure 40 by 40. drawn() turns rows of
 * text into a WalkGrid and middle() gives the centre of a cell, so expected points can be written
 * as columns and rows. Each test hands its grid to an AStar with setSource() before asking for a
 * path, a free place nearby or a reachable point.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "world/map/a_star.h"

namespace {
// A map drawn with letters: '#' is blocked.
WalkGrid drawn(const std::vector<std::string>& rows) {
  // The first row sets the width, so there must be at least one row, and the others need the same
  // length.
  WalkGrid grid{static_cast<int>(rows[0].size()), static_cast<int>(rows.size()), {}};
  for (auto& row : rows)
    for (char cell : row) grid.cells.push_back(cell != '#');
  return grid;
}
Point middle(int column, int row) { return {static_cast<float>(column * 40 + 20), static_cast<float>(row * 40 + 20)}; }
}  // namespace

TEST(PathSearch, FindsTheWayFromCornerToCorner) {
  struct Case {
    const char* what;
    std::vector<std::string> map;
    Point start, end;
    std::vector<Point> path;
  };
  // A path keeps the exact start, but a further point is the middle of a cell. From {116, 36}, a
  // straight line to {20, 60} would cross y = 40 at x = 100, inside the blocked cell, so the path
  // first visits the middle of its own cell. From {84, 4} the line crosses at about x = 43 and
  // needs no detour.
  const Case cases[] = {
      {"in one cell", {"..", ".."}, {3, 4}, {30, 30}, {{3, 4}}},
      {"straight ahead", {"....", "....", "...."}, {5, 5}, {155, 75}, {{5, 5}, middle(3, 1)}},
      {"past a wall", {"...", "..#"}, {84, 4}, middle(0, 1), {{84, 4}, middle(0, 1)}},
      {"from behind it", {"...", "..#"}, {116, 36}, middle(0, 1), {{116, 36}, middle(2, 0), middle(0, 1)}},
      {"around a wall",
       {".....", "...#.", "...#.", "...#."},
       middle(0, 3),
       middle(4, 3),
       {middle(0, 3), middle(2, 0), middle(4, 0), middle(4, 3)}},
      {"never between two blocked cells", {".#", "#."}, middle(0, 0), middle(1, 1), {}},
      {"to a blocked cell: beside it", {"...", ".#.", "..."}, middle(2, 2), middle(1, 1), {middle(2, 2), middle(2, 0), middle(0, 0)}},
      {"beyond the edge", {"...", "..."}, middle(0, 0), {1e9f, -50}, {middle(0, 0), middle(2, 0)}},
      {"to a cell behind walls", {"..#.", "..##", "...."}, middle(0, 0), middle(3, 0), {}},
      {"from a blocked cell whose corner was brushed",
       {"..#", "...", "..."},
       {82, 36},
       middle(2, 1),
       {{82, 36}, middle(1, 1), middle(2, 1)}},
      {"from outside", {"..."}, {-10, 20}, middle(1, 0), {}},
      {"no free cell at all", {"##"}, middle(0, 0), middle(1, 0), {}},
  };
  for (auto& each : cases) {
    AStar astar;
    astar.setSource(drawn(each.map));
    EXPECT_EQ(astar.findPath(each.start, each.end), each.path) << each.what;
  }
}

TEST(PathSearch, GivesUpAfterTheGivenNumberOfSteps) {
  AStar astar;
  astar.setSource(drawn(std::vector<std::string>(100, std::string(100, '.'))));
  // Even with diagonal moves the far corner is 99 cells away, so 50 steps cannot reach it.
  EXPECT_TRUE(astar.findPath(middle(0, 0), middle(99, 99), 50).empty());
  EXPECT_FALSE(astar.findPath(middle(0, 0), middle(99, 99)).empty()) << "the search before it must not matter";
}

TEST(PathSearch, FindsAFreePlaceOnTheNearSide) {
  AStar astar;
  astar.setSource(drawn({".....", ".###.", ".###.", ".###.", "....."}));
  struct Case {
    int column, row;
    Point found;
  };  // column, row: the cell from which the hero comes
  // The block covers columns and rows 1 to 3, so the nearest free cells are two cells away from
  // its middle.
  for (auto [column, row, found] : {Case{4, 2, middle(4, 0)}, {0, 2, middle(0, 0)}, {2, 0, middle(0, 0)}, {2, 4, middle(0, 4)}})
    EXPECT_EQ(astar.getAroundIndex2(middle(2, 2), middle(column, row)), found) << column << " " << row;
  EXPECT_EQ(astar.getAroundIndex2(middle(2, 2), middle(4, 2), 1, 1), std::nullopt) << "there is no free cell within this distance";
  EXPECT_EQ(astar.getAroundIndex2({3, 4}, middle(4, 2)), (Point{3, 4})) << "the place itself is free";
}

// In a large window, the player can tap beside a small map.
TEST(PathSearch, EndsAtTheEdgeThatIsNearestToATapBesideTheMap) {
  AStar astar;
  astar.setSource(drawn({"....#", "....#"}));
  // The map ends at x = 200 and its last column is blocked, which leaves column 3 as the nearest
  // free one.
  for (Point tapped : {Point{900, 20}, {900, -900}}) EXPECT_EQ(astar.findReachablePoint(tapped, middle(0, 0)), middle(3, 0));
  EXPECT_EQ(astar.findReachablePoint({900, 900}, middle(0, 0)), middle(3, 1));
}
