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
constexpr int TILE = GlobalData::MAP_TILE_SIZE;
constexpr float LOOK_AHEAD = 160;  // scene pixels, which a hero on a mount covers in about half a second

struct Tiles {
  int left, top, right, bottom;  // right and bottom are exclusive
};
Tiles tilesUnder(const Rect& area) {
  auto first = [](float from) { return std::max(static_cast<int>(std::floor(from / TILE)), 0); };
  auto end = [](float to) { return static_cast<int>(std::ceil(to / TILE)); };
  return {first(area.x), first(area.y), end(area.right()), end(area.top())};
}
}  // namespace

LibMapList::LibMapList(Node& ground) : ground_(ground) { ticks().addTick(&LibMapList::tick, this); }

void LibMapList::updateMaps(const Rect& view, const Rect& map) {
  bool first = pieces_.empty();
  show(view);
  if (!first) loadAhead(view, map);
  lastCorner_ = {view.x, view.y};
}

void LibMapList::show(const Rect& view) {
  if (filled_.cut(view) == view) return;
  auto [left, top, right, bottom] = tilesUnder(view);
  filled_ = {static_cast<float>(left * TILE), static_cast<float>(top * TILE), static_cast<float>((right - left) * TILE),
             static_cast<float>((bottom - top) * TILE)};
  for (auto& [place, piece] : pieces_)
    if (place.first < top || place.first >= bottom || place.second < left || place.second >= right) piece->detach();
  for (int row = top; row < bottom; ++row)
    for (int column = left; column < right; ++column) ground_.add(pieceAt({row, column}));
}

// Loads the pictures that come into view next, because each takes some frames. Otherwise the edge of the view would be black until they are
// loaded.
void LibMapList::loadAhead(const Rect& view, const Rect& map) {
  auto ahead = [](float now, float before) { return now == before ? now : now + std::copysign(LOOK_AHEAD, now - before); };
  auto [left, top, right, bottom] = tilesUnder(map.cut({ahead(view.x, lastCorner_.x), ahead(view.y, lastCorner_.y), view.w, view.h}));
  for (int row = top; row < bottom; ++row)
    for (int column = left; column < right; ++column) pieceAt({row, column});
}

ImageView& LibMapList::pieceAt(Place place) {
  auto& piece = pieces_[place];
  if (piece) return *piece;
  piece = make<ImageView>();
  piece->anchor(0, 1);
  piece->size(TILE, TILE);
  piece->position(static_cast<float>(place.second * TILE), app().windowSize().h - static_cast<float>(place.first * TILE));
  loadList_.push_back(place);
  return *piece;
}

void LibMapList::tick() {
  if (loadList_.empty()) return;
  auto [row, column] = loadList_.front();
  auto path = paths::getMapPiecePath(std::to_string(globalData.currentMapPath), row, column);
  globalManager.sourceCacheManager->setImage(*pieces_[loadList_.front()], path, SourceStaticType::clearImmediately, {}, true);
  loadList_.pop_front();
}

bool LibMapList::complete() const {
  return !pieces_.empty() &&
         std::ranges::all_of(pieces_, [](auto& piece) { return !piece.second->parent() || piece.second->shownFrame(); });
}

void LibMapList::clear() {
  if (globalData.preMapPath == globalData.currentMapPath) return;
  for (auto& [place, piece] : pieces_) piece->dispose();
  pieces_.clear();
  loadList_.clear();
  filled_ = {};
}
