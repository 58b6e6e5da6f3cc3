#pragma once
#include <memory>
#include <string_view>

#include "data/static/world/map_file.h"
#include "engine/base/geometry.h"

// The size of a map, and its walkable cells.
struct SceneMapInfo : MapFile {
  static std::shared_ptr<const SceneMapInfo> read(std::string_view file, int path);  // nullptr if the file is broken or of another map

  // A point on the line between two cells belongs to the upper or left one.
  bool isCanWalk(Point position) const;
  bool isAlpha(Point position) const;  // figures at this point are drawn half transparent

 private:
  int blockTypeAt(Point position) const;
};
