#pragma once
// The pictures of the ground. What is about to come into view is loaded, one tile a frame, and kept until another map is entered.
#include <deque>
#include <map>
#include <utility>

#include "engine/scene/sprite.h"

class LibMapList : public Owner {
 public:
  explicit LibMapList(Node& ground);
  void updateMaps(const Rect& view, const Rect& map);  // scene pixels
  bool complete() const;                               // no piece in view is missing
  void clear();                                        // maps with the same pictures keep them

 private:
  using Place = std::pair<int, int>;  // row and column
  void tick();
  void show(const Rect& view);
  void loadAhead(const Rect& view, const Rect& map);
  ImageView& pieceAt(Place place);
  Node& ground_;
  std::map<Place, Ref<ImageView>> pieces_;
  std::deque<Place> loadList_;
  Rect filled_;       // what the tiles on show cover
  Point lastCorner_;  // of the view
};
