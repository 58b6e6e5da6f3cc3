/*
 * Leads a finger to whatever a Target describes. waitForMatch() looks for matches repeatedly, and
 * between two looks it either drags a list or lets frames pass. waitForTouchPoint() builds on it:
 * it watches the match until its middle rests, and searches afresh if the match has gone.
 * Scrolling goes through dragFinger(), so lists move by touches while frames run, and a node
 * pointer from before a drag may be stale after it.
 */
#include "tour/kit/search.h"

#include <algorithm>
#include <cmath>

#include "engine/app/finger.h"
#include "engine/scene/scroll.h"
#include "tour/kit/expect.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "tour/kit/stage.h"

namespace tour {
namespace {

constexpr int MAX_DRAGS = 200;
constexpr float MAX_DRAG_SHARE = 0.7f;  // of the list's size
constexpr float DRAG_SLACK = 14;        // points that a finger moves before the list follows it

// Scrolls by `offset`, or as far as a single drag can. Returns false if the list has not moved.
bool scroll(ScrollView& view, Point offset) {
  Rect opening = view.windowRect().intersection(visibleAreaOf(view));
  // The drag is centred on the visible part of the list. If another screen covers that centre, the
  // touch would go there, so nothing is dragged.
  Widget* touched = finger.widgetAt(opening.centre());
  if (!touched || &screenOf(*touched) != &screenOf(view)) return false;
  bool isPageView = dynamic_cast<PageView*>(&view);
  auto dragLength = [isPageView](float wanted, float room) {
    float maxLength = room * MAX_DRAG_SHARE;
    // With a room of 400, the longest drag is 280: a wanted 50 becomes 64, and a wanted -1000
    // becomes -280. A page view gets the full 280 for any distance but 0.
    return wanted == 0 ? 0 : std::copysign(isPageView ? maxLength : std::min(std::abs(wanted) + DRAG_SLACK, maxLength), wanted);
  };
  bool sideways = isPageView || view.direction() != Direction::Vertical, upright = !isPageView && view.direction() != Direction::Horizontal;
  offset = {sideways ? dragLength(offset.x, opening.w) : 0, upright ? dragLength(offset.y, opening.h) : 0};
  if (offset == Point{}) return false;
  WeakRef<ScrollView> list = view;
  Point before = view.offset(), last;
  dragFinger(opening.centre() - offset * 0.5f, opening.centre() + offset * 0.5f);
  auto hasStopped = [&] {
    if (!list) return true;
    Point previous = std::exchange(last, list->offset());
    return previous == last;
  };
  stage().runUntil(hasStopped, 2);
  // A list that has been destroyed meanwhile counts as moved, so that the caller searches again.
  return !list || std::abs(list->offset().x - before.x) + std::abs(list->offset().y - before.y) >= 1;
}

bool bringIntoSight(Node& node) {
  ScrollView* view = findListToScroll(node);
  return view && scroll(*view, view->windowRect().centre() - middleOf(node));
}

// Scrolls through the list that should contain the target, to its end and then back to its beginning.
class ListBrowser {
 public:
  // Turn 0 heads for the end, turn 1 for the beginning. A drag that moves nothing ends the turn,
  // and the same call tries the other way; after turn 1, every call returns false. Without a list
  // no turn is used up, so a list that appears later is still browsed.
  bool next(const Target& target) {
    constexpr float FAR = 10000;
    for (; turns_ < 2; ++turns_) {
      ScrollView* view = listOf(target);
      if (!view) return false;
      if (scroll(*view, Point{-FAR, FAR} * (turns_ == 0 ? 1.f : -1.f))) return true;
    }
    return false;
  }

 private:
  static ScrollView* listOf(const Target& target) {
    for (auto* scope = target.scope.get(); scope; scope = scope->scope.get())
      for (Node* node : scope->findAll())
        if (auto* view = scrollViewIn(*node)) return view;
    return nullptr;
  }
  int turns_ = 0;
};

std::string describeObstacle(const Target& target, const std::function<std::string(Node&)>& obstacle) {
  if (auto matches = target.findAll(); !matches.empty()) return pathOf(*matches[0]) + " " + obstacle(*matches[0]);
  for (auto* scope = target.scope.get(); scope; scope = scope->scope.get())
    if (auto matches = scope->findAll(); !matches.empty())
      return scope->description + " is there, but not the rest; it reads: " + utf8::substring(allText(*matches[0]), 0, 200);
  return "there is none on show";
}

}  // namespace

Node& waitForMatch(const Target& target, const std::string& verb, const std::function<std::string(Node&)>& obstacle) {
  constexpr int FRAMES_PER_CHECK = 3, BROWSING_DELAY_FRAMES = Stage::FRAMES_PER_SECOND / 2;
  journal::logStep(verb + " " + target.description, target.line);
  ListBrowser browser;
  for (int waited = 0, drags = 0; waited < WAIT_TIMEOUT_SECONDS * Stage::FRAMES_PER_SECOND;) {
    auto matches = target.findAll();
    // A match that still has to be scrolled to is accepted even with an obstacle, because being
    // out of sight may be that obstacle.
    auto first = std::ranges::find_if(matches, [&](Node* node) { return findListToScroll(*node) || obstacle(*node).empty(); });
    if (first != matches.end() && !findListToScroll(**first)) return **first;
    auto scrollTowardsTarget = [&] {
      if (first != matches.end()) return bringIntoSight(**first);
      return matches.empty() && waited >= BROWSING_DELAY_FRAMES && browser.next(target);
    };
    // Drags do not add to `waited`, so MAX_DRAGS keeps a list that moves every time from
    // prolonging the search without end. After a drag, the matches are looked up anew.
    if (drags < MAX_DRAGS && scrollTowardsTarget()) {
      ++drags;
      continue;
    }
    stage().runFrames(FRAMES_PER_CHECK);
    waited += FRAMES_PER_CHECK;
  }
  journal::abortScenario("could not " + verb + " " + target.description + ": " + describeObstacle(target, obstacle));
}

// Returns the point to touch, once the target has stopped moving. Something that always moves, such as a bobbing icon, is touched while it
// moves.
Point waitForTouchPoint(const Target& target) {
  for (int tries = 0;; ++tries) {
    WeakRef<Node> node = waitForMatch(target, "touch", [](Node& each) { return findTouchPoint(each).obstacle; });
    Point middle = middleOf(*node);
    for (int frames = 0; frames < Stage::FRAMES_PER_SECOND; ++frames) {
      stage().runFrames(1);
      if (!node || !node->onScene()) break;
      Point previous = std::exchange(middle, middleOf(*node));
      if (previous == middle) break;
    }
    // The node may have been covered while it was watched, so its touch point is determined again.
    // If there is none, the next try begins with a new search; the 61st failure ends the scenario.
    if (auto at = node && node->onScene() ? findTouchPoint(*node).point : std::nullopt) return *at;
    if (tries == Stage::FRAMES_PER_SECOND)
      journal::abortScenario("could not touch " + target.description + ": it is made anew, or moves away, all the time");
  }
}

void dragFinger(Point from, Point to) {
  constexpr int STEPS = 8, REST_FRAMES = 6;  // before the finger lifts, so that the list does not scroll on
  stage().runFrameWith([&] { finger.press(from); });
  for (int i = 1; i <= STEPS; ++i) stage().runFrameWith([&] { finger.move(from + (to - from) * (static_cast<float>(i) / STEPS)); });
  stage().runFrames(REST_FRAMES);
  stage().runFrameWith([] { finger.lift(); });
}

}  // namespace tour
