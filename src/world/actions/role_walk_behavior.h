#pragma once
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class SceneWalkableInfo;

// Moves a figure along its path, one step per frame. For the local player, also reports the progress to the server.
class RoleWalkBehavior : public Owner {
 public:
  explicit RoleWalkBehavior(SceneWalkableInfo& role) : role_(role) {}
  void setPath(std::vector<Point> path);  // the last point must differ from the figure's position
  void walkStop();

 private:
  void tick(double seconds, int frames);
  void walkStep();
  void turnToNextCorner();
  void updateStep();
  void sendProgress();

  SceneWalkableInfo& role_;
  std::vector<Point> path_;
  size_t nextCorner_ = 0;  // index in path_
  Point currentPos_, step_;
  float speed_ = 0;
  float unreportedDistance_ = 0;  // in pixels
  bool isSelf_ = false, walking_ = false;
};
