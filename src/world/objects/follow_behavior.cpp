/*
 * Places a walker beside its owner and sends it after the owner. The constructor chooses the
 * starting point and registers through setOwner; from then on, the owner's move events drive
 * onOwnerMove, which sets a new path when the gap is too large.
 */
#include "world/objects/follow_behavior.h"

#include "core/events/scene.h"
#include "engine/base/chance.h"
#include "world/objects/scene_info.h"

FollowBehavior::FollowBehavior(SceneWalkableInfo& walker, Distances distances, SceneWalkableInfo& owner)
    : walker_(walker), distances_(distances) {
  int maxOffset = distances.maxStartOffset;
  // The key combines the owner's id and the offset, and rises before each draw, so x, y and the
  // side are drawn with different keys.
  auto draw = [key = static_cast<uint64_t>(owner.getObjId()) + static_cast<uint64_t>(maxOffset)](int min, int max) mutable {
    ++key;
    return static_cast<float>(chance::integerForKey(key, min, max));
  };
  float x = draw(maxOffset * 2 / 3, maxOffset);  // far enough to the side that the names of the walker and its owner do not overlap
  float y = draw(-maxOffset, maxOffset);
  if (draw(0, 1) == 0) x = -x;
  // Tries the drawn point and its mirror images. If none is walkable, the walker stays at the last
  // one, (-x, -y).
  for (Point offset : {Point{x, y}, Point{-x, y}, Point{x, -y}, Point{-x, -y}}) {
    Point position = owner.getPosition() + offset;
    walker.setScenePos(position);
    if (sceneInfo().sceneMapList.canWalk(position)) break;  // otherwise try the next point: this one is a wall or water
  }
  walker.speed = owner.speed;
  setOwner(owner);
}

void FollowBehavior::setOwner(SceneWalkableInfo& owner) {
  // Avoids a second registration for the same owner.
  if (owner_.get() == &owner) return;
  if (owner_) owner_->removeEventListener(GlobalEventType::sceneinfo_move, &FollowBehavior::onOwnerMove, this);
  owner_ = owner;
  owner.addEventListener(GlobalEventType::sceneinfo_move, &FollowBehavior::onOwnerMove, this);
}

void FollowBehavior::onOwnerMove() {
  constexpr int MOVES_PER_CHECK = 4;
  if (walker_.hasEnded() || !owner_) return;
  ++ownerMoveCount_;
  if (ownerMoveCount_ % MOVES_PER_CHECK != 0) return;
  if (distance(walker_.getPosition(), owner_->getPosition()) <= distances_.maxDistance) return;
  std::vector<Point> path{walker_.getPosition(), owner_->getPosition()};
  // With the owner 200 away and a stop distance of 50, the walker goes 150. If that end is
  // blocked, the path still leads to the owner.
  sceneInfo().sceneMapList.cutPathEnd(path, distances_.stopDistance);
  walker_.setPath(std::move(path));
}
