#pragma once
// Movements and fades over time. All actions of a node run at the same time, and pause while the node is off the scene:
//
//   icon.run(sequence(moveTo(1, menu), delay(0.3f), call([&icon] { icon.dispose(); })));
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/geometry.h"

class Node;

// One run of an action. step() returns false when the action is over, and leaves in `seconds` the time that it did not need.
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
void stepActions(float seconds);  // called by the application once a frame
