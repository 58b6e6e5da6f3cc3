#pragma once
// Small tweens timed in frames: a list of steps that run in sequence.
//
//   glow_.setInfo({{.target = icon, .type = PropInfo::Opacity, .start = 0, .end = 255, .speed = 5}, {.tickCount = 120}});
//   glow_.pStart();
#include <functional>
#include <vector>

#include "engine/scene/node.h"

struct PropInfo {
  enum Type { Wait, X, Y, Opacity };
  WeakRef<Node> target = {};
  Type type = Wait;
  int tickCount = 0;  // at most so many ticks; 0 = until the end value is reached
  float start = 0, end = 0;
  float speed = 0, acceleration = 0;  // a tick; the speed points from start to end
};

class PropController : public Owner {
 public:
  void setInfo(std::vector<PropInfo> steps);  // stops what runs
  void setCallBack(std::function<void()> ended) { ended_ = std::move(ended); }
  void pStart();  // from the first step
  void pEnd();    // stops where it is; the callback runs, as at the end of the list
  bool running() const { return running_; }

 private:
  struct Step : PropInfo {
    float value, currentSpeed;
    int count = 0;
    explicit Step(const PropInfo& info) : PropInfo(info), value(info.start), currentSpeed(info.speed) {}
    bool run();  // true: complete
    void apply(float now) const;
  };
  void tick();

  std::vector<Step> steps_;
  size_t current_ = 0;
  bool running_ = false;
  std::function<void()> ended_;
};
