/*
 * Starts and ends walks, while RoleWalkBehavior moves the figure. isWalking and pathTarget change
 * together, and the completion callback runs at most once.
 */
#include "world/objects/scene_walkable_info.h"

#include <utility>

#include "protocol/world.h"

void SceneWalkableInfo::setPath(std::vector<Point> path, std::function<void()> onComplete) {
  // Replaces the callback of a walk still under way, which is then never called.
  walkComplete_ = std::move(onComplete);
  if (path.empty() || path.back() == getPosition()) {
    walkBehavior_.walkStop();
    return walkPathComplete();
  }
  pathTarget = path.back();
  isWalking = true;
  walkBehavior_.setPath(std::move(path));
}

void SceneWalkableInfo::walkPathComplete() {
  isWalking = false;
  pathTarget = {-1, -1};
  auto onComplete = std::exchange(walkComplete_, {});  // the callback may start the next walk
  if (onComplete) onComplete();
}

void SceneWalkableInfo::walkStop() {
  isWalking = false;
  walkComplete_ = {};
  pathTarget = {-1, -1};
  walkBehavior_.walkStop();
}

void SceneWalkableInfo::reportPosition(MapPoint position, int step) {
  if (reportedPosition_ == position) return;
  reportedPosition_ = position;
  SceneMessageSender::sendWalkStep(position, step);
}

void SceneWalkableInfo::dispose() {
  walkBehavior_.walkStop();
  // A callback must not run for an object that has left the map.
  walkComplete_ = {};
  SceneObjInfo::dispose();
}
