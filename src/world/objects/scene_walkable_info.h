#pragma once
#include <functional>
#include <vector>

#include "core/global_data.h"
#include "world/actions/role_walk_behavior.h"
#include "world/objects/scene_obj_info.h"

inline float sceneSpeed(int speed) { return static_cast<float>(speed) / GlobalData::speedOffset; }  // of one that the server tells

// The record of any map object that can walk.
class SceneWalkableInfo : public SceneObjInfo {
 public:
  float speed = 0;  // pixels a frame
  bool isWalking = false;
  Point pathTarget{-1, -1};  // where it walks to; (-1, -1) while it stands
  double currentAngle = 0;   // of the leg that is walked, in radians, y downward

  explicit SceneWalkableInfo(int type) : SceneObjInfo(type), walkBehavior_(*this) {}

  // Walks along the points; the first is usually where it stands. `onComplete` runs at the end; with nowhere to go, at once.
  virtual void setPath(std::vector<Point> path, std::function<void()> onComplete = {});
  void walkStop();          // stands still, without a word
  void walkPathComplete();  // called at the end of the path
  void dispose() override;

 private:
  RoleWalkBehavior walkBehavior_;
  std::function<void()> walkComplete_;
};
