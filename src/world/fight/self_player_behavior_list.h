#pragma once
#include "core/events/global.h"
#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class WalkTester;
struct CollectTemplateInfo;

// What the local player does automatically besides fighting: gathers the chosen object, picks up drops, and runs around when a skill has
// caused fear.
class SelfPlayerBehaviorList : public Owner {
 public:
  explicit SelfPlayerBehaviorList(WalkTester& walkTester);

 private:
  void onSelfEnter();
  void onLeaveMap();
  void stopJump();
  void collectUpdateHandler();
  void barComplete(ProgressType::Type type);
  void tick();
  void runInFear();

  WalkTester& walkTester_;
  int collectId_ = -1;                                    // id of the object that is being gathered, -1 = none
  const CollectTemplateInfo* collectTemplate_ = nullptr;  // the object's kind; kept after the object has disappeared
  int frameCount_ = 0;
  bool bagWasFull_ = false;
  bool hasFear_ = false;
  Point fearStart_;  // where the player stood when the fear began
};
