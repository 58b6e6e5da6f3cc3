#pragma once
// Motions and fades that take a time. Those of one node run side by side, and pause while it is off the scene:
//
//   icon.run(sequence(moveTo(1, menu), delay(0.3f), call([&icon] { icon.dispose(); })));
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/geometry.h"

class Node;

// One run of a motion. step() returns false when it is over and gives back the seconds that it did not need.
struct ActionRun {
  virtual ~ActionRun() = default;
  virtual bool step(Node& node, float& seconds) = 0;
};
using Action = std::unique_ptr<ActionRun>;

Action fadeIn(float seconds);
Action fadeOut(float seconds);
Action fadeTo(float seconds, int opacity);
Action delay(float seconds);
Action moveTo(float seconds, Point target);
Action call(std::function<void()> function);
Action sequence(std::vector<Action> steps);
template <class... Steps>
Action sequence(Action first, Steps... rest) {
  std::vector<Action> steps;
  steps.push_back(std::move(first));
  (steps.push_back(std::move(rest)), ...);
  return sequence(std::move(steps));
}
void stepActions(float seconds);  // step 4 of a frame, by the application
