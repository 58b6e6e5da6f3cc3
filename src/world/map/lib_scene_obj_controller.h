#pragma once
// The map layer that contains the figures. It moves each figure to the position in its data, sorts the figures by y, and finds the one
// that was touched.
#include <vector>

#include "world/map/scene_obj_node.h"

class LibSceneObjController : public Owner {
 public:
  explicit LibSceneObjController(Node& layer);
  void addSceneObj(SceneObjNode& figure) { moveSceneObj(figure); }
  // Called when the figure's data has a new position. If the figure is visible and not in the layer yet, adds it.
  void moveSceneObj(SceneObjNode& figure);
  void removeSceneObj(SceneObjNode& figure);
  SceneObjNode* getSelectObj(Point place) const;  // the foremost touchable figure at this place, or nullptr

 private:
  struct Standing {
    Ref<SceneObjNode> figure;
    bool moved;
  };
  void tick();
  void doSort();
  Node& layer_;
  std::vector<Standing> zList_;  // sorted from back to front
  bool sorted_ = true;
  int frameCount_ = 0;
};
