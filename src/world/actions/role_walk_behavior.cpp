#include "world/actions/role_walk_behavior.h"

#include <cmath>
#include <utility>

#include "core/global_data.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/direct_type.h"
#include "protocol/world.h"
#include "world/objects/scene_walkable_info.h"

void RoleWalkBehavior::setPath(std::vector<Point> path) {
  path_ = std::move(path);
  currentPos_ = role_.getPosition();
  next_ = 0;
  while (next_ + 1 < path_.size() && path_[next_] == currentPos_) ++next_;
  path_.erase(path_.begin(), path_.begin() + static_cast<std::ptrdiff_t>(next_));
  next_ = 0;
  isSelf_ = role_.getObjType() == SceneObjType::player && role_.getObjId() == selfInfo().userId;
  walking_ = true;
  towardsNext();
  ticks().addTick(&RoleWalkBehavior::tick, this);
}

void RoleWalkBehavior::walkStop() {
  walking_ = false;
  ticks().removeTick(&RoleWalkBehavior::tick, this);
}

void RoleWalkBehavior::tick(double, int frames) {
  Ref<SceneWalkableInfo> role(role_);  // keeps `role_` alive, because a listener of the move may remove it from the map
  if (role_.speed != speed_) aim();
  while (frames-- > 0 && walking_) walkStep();
  bool arrived = !walking_;
  if (arrived) walkStop();
  role_.setScenePos(currentPos_);
  if (arrived && !walking_ && !role_.ended()) role_.walkPathComplete();
}

void RoleWalkBehavior::walkStep() {
  Point left = path_[next_] - currentPos_;
  if (std::hypot(left.x, left.y) < speed_) {
    currentPos_ = path_[next_];
    if (next_ + 1 == path_.size()) {
      report();
      walking_ = false;
      return;
    }
    ++next_;
    towardsNext();
  } else {
    currentPos_ = currentPos_ + step_;
  }
  sinceReport_ += speed_;
  if (sinceReport_ >= GlobalData::GRID_SIZE) report();
}

void RoleWalkBehavior::towardsNext() {
  if (path_[next_] != currentPos_) {
    role_.updateDir(DirectType::getDir(currentPos_, path_[next_]));
    role_.currentAngle = DirectType::getRadian(currentPos_, path_[next_]);
  }
  aim();
  report();
}

void RoleWalkBehavior::aim() {
  speed_ = role_.speed;
  step_ = {static_cast<float>(std::cos(role_.currentAngle)) * speed_, static_cast<float>(std::sin(role_.currentAngle)) * speed_};
}

// Reports the hero's position and the index of the last point passed. In the server's path, which also contains the starting point, this
// index is `next_`.
void RoleWalkBehavior::report() {
  sinceReport_ = 0;
  if (isSelf_) SceneMessageSender::sendWalkStep(MapPoint::of(currentPos_), static_cast<int>(next_));
}
