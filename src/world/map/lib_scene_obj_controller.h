#pragma once
// The layer of the figures: puts them where their records stand, the lower ones in front, and finds whom a finger touches.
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
