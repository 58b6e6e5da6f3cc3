/*
 * Advances a figure along a list of points. setPath() registers tick(), which makes one step for
 * each elapsed frame, moves the figure once at the end and reports the arrival. Direction and step
 * length are recomputed at each corner and whenever the figure's speed changes.
 */
#include "world/actions/role_walk_behavior.h"

#include <cmath>
#include <utility>

#include "core/global_data.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/direct_type.h"
#include "world/objects/scene_walkable_info.h"

void RoleWalkBehavior::setPath(std::vector<Point> path) {
  path_ = std::move(path);
  currentPos_ = role_.getPosition();
  while (path_.size() > 1 && path_.front() == currentPos_) path_.erase(path_.begin());
  nextCorner_ = 0;
  isSelf_ = role_.getObjType() == SceneObjType::player && role_.getObjId() == selfInfo().userId;
  walking_ = true;
  turnToNextCorner();
  ticks().addTick(&RoleWalkBehavior::tick, this);
}

void RoleWalkBehavior::walkStop() {
  walking_ = false;
  ticks().removeTick(&RoleWalkBehavior::tick, this);
}

void RoleWalkBehavior::tick(double, int frames) {
  Ref<SceneWalkableInfo> role(role_);  // keeps `role_` alive, because a listener of the move may remove it from the map
  if (role_.speed != speed_) updateStep();
  // After a delay of three frames, three steps are made at once, unless the path ends earlier.
  for (int frame = 0; frame < frames && walking_; ++frame) walkStep();
  bool arrived = !walking_;
  // Done before the figure is moved, because a listener of the move may set a new path. `walking_`
  // is then true again, and the old arrival is not announced.
  if (arrived) walkStop();
  role_.setScenePos(currentPos_);
  if (arrived && !walking_ && !role_.hasEnded()) role_.walkPathComplete();
}

void RoleWalkBehavior::walkStep() {
  Point remaining = path_[nextCorner_] - currentPos_;
  // At a speed of 5 with 3 pixels left, the figure lands exactly on the corner. The other 2 pixels
  // are lost, but it never overshoots.
  if (std::hypot(remaining.x, remaining.y) < speed_) {
    currentPos_ = path_[nextCorner_];
    if (nextCorner_ + 1 == path_.size()) {
      sendProgress();
      walking_ = false;
      return;
    }
    ++nextCorner_;
    turnToNextCorner();
  } else {
    currentPos_ = currentPos_ + step_;
  }
  unreportedDistance_ += speed_;
  if (unreportedDistance_ >= GlobalData::GRID_SIZE) sendProgress();
}

void RoleWalkBehavior::turnToNextCorner() {
  // Two equal points have no direction between them, so the figure keeps its previous one.
  if (path_[nextCorner_] != currentPos_) {
    role_.updateDir(DirectType::getDir(currentPos_, path_[nextCorner_]));
    role_.currentAngle = DirectType::getRadian(currentPos_, path_[nextCorner_]);
  }
  updateStep();
  sendProgress();
}

void RoleWalkBehavior::updateStep() {
  // Remembered so that tick() notices when the figure's speed changes.
  speed_ = role_.speed;
  step_ = {static_cast<float>(std::cos(role_.currentAngle)) * speed_, static_cast<float>(std::sin(role_.currentAngle)) * speed_};
}

// Reports the hero's position and the index of the last point passed. In the server's path, which also contains the starting point, this
// index is `nextCorner_`.
void RoleWalkBehavior::sendProgress() {
  unreportedDistance_ = 0;
  if (isSelf_) role_.reportPosition(MapPoint::of(currentPos_), static_cast<int>(nextCorner_));
}
