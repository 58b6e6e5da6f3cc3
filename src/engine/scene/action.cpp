/*
 * Runs actions on nodes over time. Node::run puts an action into one common list, and stepActions
 * gives each entry the seconds that have passed. A step takes what it needs from them and returns
 * whether it goes on, so a sequence can hand the rest to its next step within the same call.
 * Stopping just marks an entry; stepActions removes the marked ones, and those whose node is gone,
 * after its loop.
 */
#include "engine/scene/action.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/scene/node.h"

namespace {
struct Running {
  WeakRef<Node> node;
  Action action;
  bool stopped = false;
};
std::vector<Running>& running() {
  static std::vector<Running> actions;
  return actions;
}

// An action that lasts for some time. `begin` returns the state of the node at the start; `move` gets the part of the time that has passed,
// 0 to 1.
template <class Begin, class Move>
struct Timed : ActionRun {
  Timed(float s, Begin b, Move m) : seconds(s), begin(b), move(m) {}
  bool step(Node& node, float& availableSeconds) override {
    // Asked at the first step and not at creation, so a move within a sequence starts where the
    // steps before it left the node.
    if (!from) from = begin(node);
    // Takes no more than it still needs. Given 0.7 s, a delay of 0.5 s leaves 0.2 s for the next
    // step of a sequence.
    float usedSeconds = std::min(availableSeconds, seconds - passedSeconds);
    passedSeconds += usedSeconds;
    availableSeconds -= usedSeconds;
    // An action of no length jumps straight to its end, without a division by zero.
    move(node, *from, seconds > 0 ? passedSeconds / seconds : 1.f);
    return passedSeconds < seconds;
  }
  float seconds, passedSeconds = 0;
  Begin begin;
  Move move;
  std::optional<std::invoke_result_t<Begin, Node&>> from;
};
template <class Begin, class Move>
Action timed(float seconds, Begin begin, Move move) {
  return std::make_unique<Timed<Begin, Move>>(std::max(0.f, seconds), begin, move);
}
// Without `from`, it starts at the opacity the node has then. From 255 to 100, half the time gives
// 255 - 78 = 177.
Action fade(float seconds, std::optional<int> from, int to) {
  return timed(
      seconds, [from](Node& node) { return from.value_or(node.opacity()); },
      [to](Node& node, int start, float progress) { node.opacity(start + static_cast<int>(std::lround((to - start) * progress))); });
}

// Uses no time and ends at once, so a sequence goes on to its next step in the same call.
struct Call : ActionRun {
  explicit Call(std::function<void()> f) : function(std::move(f)) {}
  bool step(Node&, float&) override {
    if (function) function();
    return false;
  }
  std::function<void()> function;
};

struct Sequence : ActionRun {
  explicit Sequence(std::vector<Action> s) : steps(std::move(s)) {}
  bool step(Node& node, float& seconds) override {
    while (at < steps.size()) {
      // An earlier step may have disposed of the node, for example through a call.
      if (node.isDisposed()) return false;
      if (steps[at]->step(node, seconds)) return true;
      ++at;
    }
    return false;
  }
  std::vector<Action> steps;
  size_t at = 0;
};
}  // namespace

Action fadeIn(float seconds) { return fade(seconds, 0, 255); }
Action fadeOut(float seconds) { return fade(seconds, {}, 0); }
Action fadeTo(float seconds, int opacity) { return fade(seconds, {}, opacity); }

Action delay(float seconds) {
  // The start state is a dummy, since Timed needs one; only the time counts.
  return timed(seconds, [](Node&) { return 0; }, [](Node&, int, float) {});
}

Action moveTo(float seconds, Point target) {
  return timed(
      seconds, [](Node& node) { return node.position(); },
      [target](Node& node, Point from, float progress) { node.position(from + (target - from) * progress); });
}

Action call(std::function<void()> function) { return std::make_unique<Call>(std::move(function)); }
Action sequence(std::vector<Action> steps) { return std::make_unique<Sequence>(std::move(steps)); }

void Node::run(Action action) {
  // An empty action or a disposed node is ignored. The weak reference does not keep the node
  // alive.
  if (action && !isDisposed()) running().push_back({WeakRef<Node>(this), std::move(action)});
}

void Node::stopActions() {
  for (auto& entry : running())
    if (entry.node.get() == this) entry.stopped = true;
}

// An action may call a function that starts or stops other actions, or disposes of the node. So nothing is removed from the list during the
// loop.
void stepActions(float seconds) {
  // Actions added during the loop lie beyond `count` and get their first step next time.
  for (size_t i = 0, count = running().size(); i < count; ++i) {
    Node* node = running()[i].node.get();
    // While its node is off the scene, an action pauses and keeps its progress.
    if (!node || running()[i].stopped || !node->onScene()) continue;
    // Moved out, because a function it calls may add actions and so move the vector's entries. For
    // the same reason the entry is looked up again by index afterwards.
    Action action = std::move(running()[i].action);
    float availableSeconds = seconds;
    bool goesOn = action->step(*node, availableSeconds);
    running()[i].action = std::move(action);
    // Only sets the mark, so a stop requested during the step remains in force.
    if (!goesOn) running()[i].stopped = true;
  }
  std::erase_if(running(), [](const Running& entry) { return entry.stopped || !entry.node; });
}
