/*
 * Puts a walker next to its owner and lets it catch up whenever the owner gets too far ahead. The
 * constructor settles the starting place and then calls tieTo, which subscribes to the owner's
 * moves; ownerMoved reacts to them by giving the walker a straight path.
 */
#include "world/objects/leash.h"

#include "core/events/scene.h"
#include "engine/base/text.h"
#include "world/objects/scene_info.h"

Leash::Leash(SceneWalkableInfo& walker, Length length, SceneWalkableInfo& owner) : walker_(walker), length_(length) {
  // The lambda keeps its own counter, so successive draws use successive numbers, beginning after
  // the sum of owner id and `around`.
  auto draw = [&, turn = static_cast<uint64_t>(owner.getObjId()) + static_cast<uint64_t>(length.around)](int low, int high) mutable {
    return static_cast<float>(chance::settled(++turn, low, high));
  };
  // Far enough to the side that the names of the walker and its owner do not overlap.
  float aside = draw(length.around * 2 / 3, length.around), before = draw(-length.around, length.around);
  if (draw(0, 1) == 0) aside = -aside;
  Point place = owner.getPosition();
  for (Point step : {Point{aside, before}, Point{-aside, before}, Point{aside, -before}, Point{-aside, -before}}) {
    // Set before the test, so a walker with four blocked places still gets a position, namely the
    // last one tried.
    walker.setScenePos(place + step);
    if (sceneInfo().sceneMapList.canWalk(place + step)) break;  // otherwise try the next place: this one is a wall or water
  }
  walker.speed = owner.speed;
  tieTo(owner);
}

void Leash::tieTo(SceneWalkableInfo& owner) {
  if (owner_.get() == &owner) return;
  // Without this, moves of the previous owner would still trigger ownerMoved.
  if (owner_) owner_->removeEventListener(GlobalEventType::sceneinfo_move, &Leash::ownerMoved, this);
  owner_ = owner;
  owner.addEventListener(GlobalEventType::sceneinfo_move, &Leash::ownerMoved, this);
}

void Leash::ownerMoved() {
  constexpr int MOVES_PER_LOOK = 4;
  // The counter stands last, so it rises only while the walker is active and has an owner. Every
  // fourth such move goes on to the distance check.
  if (walker_.ended() || !owner_ || ++moves_ % MOVES_PER_LOOK != 0) return;
  if (distance(walker_.getPosition(), owner_->getPosition()) <= length_.longest) return;
  std::vector<Point> path{walker_.getPosition(), owner_->getPosition()};
  sceneInfo().sceneMapList.cutPathEnd(path, length_.left);
  walker_.setPath(std::move(path));
}
