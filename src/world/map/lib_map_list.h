#pragma once
// The pictures of the ground, in tiles. Tiles that are about to come into view are loaded, one per frame, and kept until another map is
// entered.
#include <deque>
#include <map>
#include <utility>

#include "engine/scene/sprite.h"

class LibMapList : public Owner {
 public:
  explicit LibMapList(Node& ground);
  void updateMaps(const Rect& view, const Rect& map);  // both in scene pixels
  bool isLoaded() const;                               // whether all tiles in view are loaded
  void clear();                                        // removes the tiles, unless the new map uses the same pictures as the old one

 private:
  using TileIndex = std::pair<int, int>;  // row and column
  void tick();
  void showTiles(const Rect& view);
  void preloadTiles(const Rect& view, const Rect& map);
  ImageView& findOrAddTile(TileIndex index);
  Node& ground_;
  std::map<TileIndex, Ref<ImageView>> tiles_;
  std::deque<TileIndex> tilesToLoad_;
  Rect shownArea_;    // area covered by the shown tiles
  Point lastCorner_;  // upper left corner of the view at the latest update
};
