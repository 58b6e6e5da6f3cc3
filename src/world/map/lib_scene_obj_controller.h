#pragma once
// The map layer that contains the figures. It moves each figure to the position in its data, sorts the figures by y, and finds the one
// that was touched.
#include <vector>

#include "world/map/scene_obj_node.h"

class LibSceneObjController : public Owner {
 public:
  explicit LibSceneObjController(Node& layer);
  void addSceneObj(SceneObjNode& figure) { moveSceneObj(figure); }
  // Called when the figure's data has a new position. Adds the figure if it is visible and not in the layer yet.
  void moveSceneObj(SceneObjNode& figure);
  void removeSceneObj(SceneObjNode& figure);
  SceneObjNode* getSelectObj(Point position) const;  // the foremost touchable figure at this point, or nullptr

 private:
  struct Entry {
    Ref<SceneObjNode> figure;
    bool hasMoved;
  };
  void moveFigures();
  void doSort();
  Node& layer_;
  std::vector<Entry> backToFront_;
  bool isSorted_ = true;
};
