#pragma once
// Makes something walk after a player.
#include "world/objects/scene_walkable_info.h"

class Leash : public Owner {
 public:
  struct Length {
    float longest, left;  // farther away it walks, and stops so far before its owner
    int around;           // it appears within this distance, a step aside
  };
  static constexpr Length PET{GlobalData::PET_FOLLOW_MAXDISTANCE, GlobalData::PET_FOLLOW_DISTANCE, 120};
  static constexpr Length CHILD{GlobalData::CHILD_FOLLOW_MAXDISTANCE, GlobalData::CHILD_FOLLOW_DISTANCE, 80};

  Leash(SceneWalkableInfo& walker, Length length, SceneWalkableInfo& owner);  // puts the walker beside its owner, as fast as that
  void tieTo(SceneWalkableInfo& owner);
  SceneWalkableInfo* owner() const { return owner_.get(); }  // none: it has left the map

 private:
  void ownerMoved();
  SceneWalkableInfo& walker_;
  Length length_;
  WeakRef<SceneWalkableInfo> owner_;
  int moves_ = 0;
};
