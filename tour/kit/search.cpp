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

constexpr int MOST_DRAGS = 200;
constexpr float LONGEST_DRAG = 0.7f;  // as a share of the list's size
constexpr float SLACK = 14;           // points that a finger moves before the list follows it

// Scrolls by `way`, or as far as a single drag can. Returns false if the list has not moved.
bool scroll(ScrollView& view, Point way) {
  Rect opening = view.windowRect().cut(openingOf(view));
  Widget* under = finger.under(opening.centre());
  if (!under || &screenOf(*under) != &screenOf(view)) return false;
  bool turns = dynamic_cast<PageView*>(&view);
  auto stroke = [turns](float wanted, float room) {
    float most = room * LONGEST_DRAG;
    return wanted == 0 ? 0 : std::copysign(turns ? most : std::min(std::abs(wanted) + SLACK, most), wanted);
  };
  bool sideways = turns || view.direction() != Direction::Vertical, upright = !turns && view.direction() != Direction::Horizontal;
  way = {sideways ? stroke(way.x, opening.w) : 0, upright ? stroke(way.y, opening.h) : 0};
  if (way == Point{}) return false;
  WeakRef<ScrollView> list = view;
  Point before = view.offset(), last;
  dragFinger(opening.centre() - way * 0.5f, opening.centre() + way * 0.5f);
  stage().wait([&] { return !list || std::exchange(last, list->offset()) == list->offset(); }, 2);
  return !list || std::abs(list->offset().x - before.x) + std::abs(list->offset().y - before.y) >= 1;
}

bool bringIntoSight(Node& node) {
  ScrollView* view = scrolledAwayIn(node);
  return view && scroll(*view, view->windowRect().centre() - middleOf(node));
}

// Scrolls through the list that should contain the target, to its end and then back to its beginning.
class Browser {
 public:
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
      for (Node* node : scope->all())
        if (auto* view = scrollViewIn(*node)) return view;
    return nullptr;
  }
  int turns_ = 0;
};

std::string whyNot(const Target& target, const std::function<std::string(Node&)>& hindrance) {
  if (auto found = target.all(); !found.empty()) return pathOf(*found[0]) + " " + hindrance(*found[0]);
  for (auto* scope = target.scope.get(); scope; scope = scope->scope.get())
    if (auto found = scope->all(); !found.empty())
      return scope->description + " is there, but not the rest; it reads: " + utf8::part(allText(*found[0]), 0, 200);
  return "there is none on show";
}

}  // namespace

Node& search(const Target& target, const std::string& verb, const std::function<std::string(Node&)>& hindrance) {
  constexpr int BETWEEN_LOOKS = 3, BEFORE_BROWSING = Stage::RATE / 2;
  journal::step(verb + " " + target.description, target.line);
  Browser browser;
  for (int waited = 0, drags = 0; waited < PATIENCE * Stage::RATE;) {
    auto found = target.all();
    auto first = std::ranges::find_if(found, [&](Node* node) { return scrolledAwayIn(*node) || hindrance(*node).empty(); });
    if (first != found.end() && !scrolledAwayIn(**first)) return **first;
    bool mayDrag = drags < MOST_DRAGS;
    if (mayDrag && (first != found.end() ? bringIntoSight(**first) : found.empty() && waited >= BEFORE_BROWSING && browser.next(target))) {
      ++drags;
      continue;
    }
    stage().frames(BETWEEN_LOOKS);
    waited += BETWEEN_LOOKS;
  }
  journal::lost("could not " + verb + " " + target.description + ": " + whyNot(target, hindrance));
}

// Returns the point to touch, once the target has stopped moving. Something that always moves, such as a bobbing icon, is touched while it
// moves.
Point reach(const Target& target) {
  for (int tries = 0;; ++tries) {
    WeakRef<Node> node = search(target, "touch", [](Node& each) { return aimAt(each).hindrance; });
    Point place = middleOf(*node);
    for (int frames = 0; frames < Stage::RATE; ++frames) {
      stage().frames(1);
      if (!node || !node->onScene() || std::exchange(place, middleOf(*node)) == middleOf(*node)) break;
    }
    if (auto at = node && node->onScene() ? aimAt(*node).at : std::nullopt) return *at;
    if (tries == Stage::RATE) journal::lost("could not touch " + target.description + ": it is made anew, or moves away, all the time");
  }
}

void dragFinger(Point from, Point to) {
  constexpr int STEPS = 8, HELD_STILL = 6;  // HELD_STILL: frames before the finger lifts, so that the list does not scroll on
  stage().inOneFrame([&] { finger.press(from); });
  for (int i = 1; i <= STEPS; ++i) stage().inOneFrame([&] { finger.move(from + (to - from) * (static_cast<float>(i) / STEPS)); });
  stage().frames(HELD_STILL);
  stage().inOneFrame([] { finger.lift(); });
}

}  // namespace tour
