/*
 * Keeps the ground under the view covered with picture tiles. Each call of updateMaps attaches the
 * tiles under the view, detaches the others and, from the second call on, also creates tiles a
 * little ahead of the movement. New tiles wait in tilesToLoad_, from which tick requests one
 * picture at a time. Each queued index must have its entry in tiles_, which is why clear empties
 * both together.
 */
#include "world/map/lib_map_list.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "core/ticks.h"
#include "engine/app/app.h"
#include "ui/kit/figures/source_cache_manager.h"

namespace {
constexpr int TILE_SIZE = GlobalData::MAP_TILE_SIZE;
constexpr float PRELOAD_DISTANCE = 160;  // scene pixels, which a hero on a mount covers in about half a second

struct Tiles {
  int left, top, right, bottom;  // right and bottom are exclusive
};
// Rounds outward to whole tiles: an area from 0.5 to 2.25 tile sizes gives first 0 and end 3, so
// tiles 0, 1 and 2. Starts left of or above the map are raised to 0, but the ends are not limited
// here.
Tiles tilesUnder(const Rect& area) {
  auto first = [](float from) { return std::max(static_cast<int>(std::floor(from / TILE_SIZE)), 0); };
  auto end = [](float to) { return static_cast<int>(std::ceil(to / TILE_SIZE)); };
  return {first(area.x), first(area.y), end(area.right()), end(area.top())};
}
}  // namespace

LibMapList::LibMapList(Node& ground) : ground_(ground) { ticks().addTick(&LibMapList::tick, this); }

void LibMapList::updateMaps(const Rect& view, const Rect& map) {
  // Must be read before showTiles fills tiles_. On the first update after a start or a clear,
  // lastCorner_ does not belong to this map, so a direction taken from it would be meaningless.
  bool isFirstView = tiles_.empty();
  showTiles(view);
  if (!isFirstView) preloadTiles(view, map);
  lastCorner_ = {view.x, view.y};
}

void LibMapList::showTiles(const Rect& view) {
  // shownArea_ is rounded to whole tiles, so nothing has to change until the view crosses a tile
  // border.
  if (shownArea_.intersection(view) == view) return;
  auto [left, top, right, bottom] = tilesUnder(view);
  shownArea_ = {static_cast<float>(left * TILE_SIZE), static_cast<float>(top * TILE_SIZE), static_cast<float>((right - left) * TILE_SIZE),
                static_cast<float>((bottom - top) * TILE_SIZE)};
  for (auto& [index, tile] : tiles_) {
    auto [row, column] = index;
    bool isInView = row >= top && row < bottom && column >= left && column < right;
    // The tile stays in tiles_, so its picture is not requested again when it comes back into
    // view.
    if (!isInView) tile->detach();
  }
  for (int row = top; row < bottom; ++row)
    for (int column = left; column < right; ++column) ground_.add(findOrAddTile({row, column}));
}

// Loads the pictures that come into view next, because each takes some frames. Otherwise the edge of the view would be black until they are
// loaded.
void LibMapList::preloadTiles(const Rect& view, const Rect& map) {
  // Moves the start of the view in the direction of movement: from 300 to 310 gives 470, from 300
  // to 290 gives 130. An axis without movement stays as it is.
  auto ahead = [](float current, float previous) {
    return current == previous ? current : current + std::copysign(PRELOAD_DISTANCE, current - previous);
  };
  // Clipping to the map keeps tiles beyond its right and lower edges from being queued.
  auto [left, top, right, bottom] =
      tilesUnder(map.intersection({ahead(view.x, lastCorner_.x), ahead(view.y, lastCorner_.y), view.w, view.h}));
  for (int row = top; row < bottom; ++row)
    for (int column = left; column < right; ++column) findOrAddTile({row, column});
}

ImageView& LibMapList::findOrAddTile(TileIndex index) {
  // A new index gets an empty entry here, so an empty reference means that the tile has to be
  // created. This also queues each index only once.
  auto& tile = tiles_[index];
  if (tile) return *tile;
  tile = make<ImageView>();
  tile->anchor(0, 1);
  tile->size(TILE_SIZE, TILE_SIZE);
  // Rows count downward from the window's upper edge while node positions count upward, hence the
  // subtraction. The anchor makes this point the tile's upper left corner.
  tile->position(static_cast<float>(index.second * TILE_SIZE), app().windowSize().h - static_cast<float>(index.first * TILE_SIZE));
  tilesToLoad_.push_back(index);
  return *tile;
}

// Works in the order of queueing. As updateMaps calls showTiles before preloadTiles, new tiles in
// view come before those that the same update preloads.
void LibMapList::tick() {
  if (tilesToLoad_.empty()) return;
  auto [row, column] = tilesToLoad_.front();
  auto path = paths::getMapPiecePath(std::to_string(globalData.currentMapPath), row, column);
  globalManager.sourceCacheManager->setImage(*tiles_[tilesToLoad_.front()], path, SourceStaticType::clearImmediately, {}, true);
  tilesToLoad_.pop_front();
}

bool LibMapList::isLoaded() const {
  // A detached tile counts as ready, so preloaded tiles do not delay the result.
  auto isReady = [](auto& entry) { return !entry.second->parent() || entry.second->shownFrame(); };
  return !tiles_.empty() && std::ranges::all_of(tiles_, isReady);
}

void LibMapList::clear() {
  if (globalData.preMapPath == globalData.currentMapPath) return;
  for (auto& [index, tile] : tiles_) tile->dispose();
  tiles_.clear();
  tilesToLoad_.clear();
  // Without this, a view inside the old area would make showTiles return early and leave the new
  // map without tiles.
  shownArea_ = {};
}
