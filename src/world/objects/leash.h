#pragma once
// Makes a companion or a cart follow a player.
#include "world/objects/scene_walkable_info.h"

class Leash : public Owner {
 public:
  struct Length {
    // Distances in pixels: the walker starts when its owner is farther away than `longest`, and stops `left` before the owner.
    float longest, left;
    int around;  // greatest x and y distance from its owner at which the walker appears
  };
  static constexpr Length PET{GlobalData::PET_FOLLOW_MAXDISTANCE, GlobalData::PET_FOLLOW_DISTANCE, 120};
  static constexpr Length CHILD{GlobalData::CHILD_FOLLOW_MAXDISTANCE, GlobalData::CHILD_FOLLOW_DISTANCE, 80};

  Leash(SceneWalkableInfo& walker, Length length, SceneWalkableInfo& owner);  // places the walker beside its owner, with the same speed
  void tieTo(SceneWalkableInfo& owner);
  SceneWalkableInfo* owner() const { return owner_.get(); }  // nullptr after the owner has left the map

 private:
  void ownerMoved();
  SceneWalkableInfo& walker_;
  Length length_;
  WeakRef<SceneWalkableInfo> owner_;
  int moves_ = 0;
};
