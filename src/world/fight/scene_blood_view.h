#pragma once
#include "engine/scene/label.h"
#include "world/actions/behavior_info.h"
#include "world/objects/scene_obj_info.h"

// Floating combat text: a damage number, or the word for a miss.
class SceneBloodView : public RimLabel {
 public:
  enum Source { Player, Pet, Child, Enemy };  // who caused the hit; Enemy: an enemy hit the local player or a companion

  // Shows the hits one after the other, each at the position that the figure has at that moment.
  static void show(SceneObjInfo& role, const std::vector<BehaviorInfo::Hit>& hits, Source source);
  SceneBloodView(SceneObjInfo& role, const BehaviorInfo::Hit& hit, Source source, int delayFrames);

 private:
  void tick();
  void appearAboveRole();
  WeakRef<SceneObjInfo> role_;
  int delayFrames_, sizeFactor_, frame_ = 0;
  Point driftPerFrame_;
};
