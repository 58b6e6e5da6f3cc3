/*
 * Scrolls a view across a town, 8 pixels a frame, and requires the tiles to be loaded at each
 * step.
 */
#include "core/global_data.h"
#include "tests/support/screen_test.h"
#include "world/map/lib_map_list.h"

using GroundTest = ScreenTest;

TEST_F(GroundTest, TilesAreLoadedBeforeARiderBringsThemIntoView) {
  constexpr int TOWN = 11, SPEED = 8;  // SPEED in pixels a frame
  globalData.currentMapPath = TOWN;
  LibMapList tiles(*layers().mapContainer);
  Rect town{0, 0, 2400, 1440}, view{80, 0, 960, 640};
  tiles.updateMaps(view, town);
  ASSERT_TRUE(app().runUntil([&] { return tiles.isLoaded(); }));
  for (; view.right() < town.w; view.x += SPEED) {
    tiles.updateMaps(view, town);
    // No frame runs between the update and this check, so tiles requested only now would come too
    // late.
    ASSERT_TRUE(tiles.isLoaded()) << view.x;
    app().runFrames(1);
  }
}
