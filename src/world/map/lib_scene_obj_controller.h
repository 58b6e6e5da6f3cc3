#pragma once
// The layer of the figures: positions them from their records, sorts them by y, and hit-tests touches.
#include <vector>

#include "world/map/scene_obj_node.h"

class LibSceneObjController : public Owner {
 public:
  explicit LibSceneObjController(Node& layer);
  void addSceneObj(SceneObjNode& figure) { moveSceneObj(figure); }
  void moveSceneObj(SceneObjNode& figure);  // comes on the layer if it is visible
  void removeSceneObj(SceneObjNode& figure);
  SceneObjNode* getSelectObj(Point place) const;  // the foremost there; none

 private:
  struct Standing {
    Ref<SceneObjNode> figure;
    bool moved;
  };
  void tick();
  void doSort();
  Node& layer_;
  std::vector<Standing> zList_;  // from the back to the front
  bool sorted_ = true;
  int frameCount_ = 0;
};
