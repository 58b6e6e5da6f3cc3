#pragma once
// Makes a companion or a cart follow a player.
#include "world/objects/scene_walkable_info.h"

class FollowBehavior : public Owner {
 public:
  struct Distances {
    // In pixels. The walker starts when its owner is farther away than `maxDistance`, and stops `stopDistance` before the owner.
    float maxDistance, stopDistance;
    int maxStartOffset;  // from the owner to the point where the walker appears, in x and in y
  };
  static constexpr Distances PET{GlobalData::PET_FOLLOW_MAXDISTANCE, GlobalData::PET_FOLLOW_DISTANCE, 120};
  static constexpr Distances CHILD{GlobalData::CHILD_FOLLOW_MAXDISTANCE, GlobalData::CHILD_FOLLOW_DISTANCE, 80};

  // Places the walker beside its owner, with the same speed.
  FollowBehavior(SceneWalkableInfo& walker, Distances distances, SceneWalkableInfo& owner);
  void setOwner(SceneWalkableInfo& owner);
  SceneWalkableInfo* owner() const { return owner_.get(); }  // nullptr after the owner has left the map

 private:
  void onOwnerMove();
  SceneWalkableInfo& walker_;
  Distances distances_;
  WeakRef<SceneWalkableInfo> owner_;
  int ownerMoveCount_ = 0;
};
