#pragma once
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class SceneWalkableInfo;

// Moves a figure along its path, a step a frame, and tells the server how far the own player has come.
class RoleWalkBehavior : public Owner {
 public:
  explicit RoleWalkBehavior(SceneWalkableInfo& role) : role_(role) {}
  void setPath(std::vector<Point> path);  // its last point is another than where the figure stands
  void walkStop();

 private:
  void tick(double seconds, int frames);
  void walkStep();
  void towardsNext();
  void aim();
  void report();

  SceneWalkableInfo& role_;
  std::vector<Point> path_;
  size_t next_ = 0;  // the corner that it walks to
  Point currentPos_, step_;
  float speed_ = 0;
  float sinceReport_ = 0;  // pixels
  bool isSelf_ = false, walking_ = false;
};
