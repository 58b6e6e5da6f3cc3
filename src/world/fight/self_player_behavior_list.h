#pragma once
#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class WalkTester;
struct CollectTemplateInfo;

// What the own player does by itself besides fighting: it gathers where it was sent, takes what lies around, and runs in fear.
class SelfPlayerBehaviorList : public Owner {
 public:
  explicit SelfPlayerBehaviorList(WalkTester& walkTester);

 private:
  void selfComplete();
  void leaveMap();
  void stopJump();
  void collectUpdateHandler();
  void barComplete(int kind);
  void tick();
  void runInFear();

  WalkTester& walkTester_;
  int collectId_ = -1;                            // of what is being gathered
  const CollectTemplateInfo* gathers_ = nullptr;  // its kind, also when it has gone
  int frameCount_ = 0;
  bool bagWasFull_ = false;
  bool fear_ = false;
  Point fearPlace_;  // where it began
};
