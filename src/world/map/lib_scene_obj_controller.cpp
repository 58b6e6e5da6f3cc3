/*
 * Keeps the figures of a layer at the positions in their data and in drawing order. moveSceneObj
 * only marks a figure that is already listed; moveFigures then updates the marked nodes on the
 * next tick, and doSort reorders the list every few frames if something has moved. getSelectObj
 * searches the same list from its end, so touches follow the order of the latest sort.
 */
#include "world/map/lib_scene_obj_controller.h"

#include <algorithm>
#include <cmath>

#include "core/ticks.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int FRAMES_PER_SORT = 5;

void updatePosition(SceneObjNode& figure) {
  Point feet = figure.getObjInfo().getPosition();
  figure.position(feet.x, app().windowSize().h - feet.y);
}

// The local player is drawn in front of others at nearly the same place, for example a friend who does the same quest.
bool isBehind(const SceneObjInfo& a, const SceneObjInfo& b) {
  // With the local player at y 100, the depth is 112: in front of a figure at 110, but behind one
  // at 115.
  constexpr float SELF_LEAD = 12;
  const SceneObjInfo* self = selfOnMap().get();
  auto depth = [self](const SceneObjInfo& each) { return each.getPosition().y + (&each == self ? SELF_LEAD : 0); };
  float aY = depth(a), bY = depth(b);
  // At equal depth the greater id goes behind, which gives such figures a fixed order instead of
  // letting them swap.
  return aY != bY ? aY < bY : a.getObjId() > b.getObjId();
}
}  // namespace

LibSceneObjController::LibSceneObjController(Node& layer) : layer_(layer) {
  ticks().callEvery(FRAMES_PER_SORT, &LibSceneObjController::doSort, this);
  ticks().addTick(&LibSceneObjController::moveFigures, this);
}

void LibSceneObjController::moveSceneObj(SceneObjNode& figure) {
  if (auto* entry = findBy(backToFront_, &figure, [](auto& each) { return each.figure.get(); })) {
    entry->hasMoved = true;
  } else if (figure.getFigureVisible()) {
    updatePosition(figure);
    layer_.add(figure, static_cast<int>(backToFront_.size()) + 1);
    // Marked as moved so that moveFigures resets isSorted_; the z given above is only provisional
    // until the next sort.
    backToFront_.push_back({figure, true});
  }
}

void LibSceneObjController::removeSceneObj(SceneObjNode& figure) {
  figure.detach();
  // The others keep their relative order, so no new sort is needed.
  std::erase_if(backToFront_, [&](auto& each) { return each.figure == &figure; });
}

void LibSceneObjController::moveFigures() {
  for (auto& [figure, hasMoved] : backToFront_) {
    if (!hasMoved) continue;
    hasMoved = false;
    updatePosition(*figure);
    isSorted_ = false;
  }
}

void LibSceneObjController::doSort() {
  if (isSorted_) return;
  isSorted_ = true;
  std::ranges::stable_sort(backToFront_, isBehind, [](auto& entry) -> auto& { return entry.figure->getObjInfo(); });
  for (auto [number, entry] : numbered(backToFront_)) entry.figure->z(number);
}

SceneObjNode* LibSceneObjController::getSelectObj(Point position) const {
  for (size_t i = backToFront_.size(); i-- > 0;) {
    SceneObjNode& figure = *backToFront_[i].figure;
    Point feet = figure.getObjInfo().getPosition();
    Size box = figure.getContentSize();
    // The box extends upward from the feet, and y counts downward: feet at (100, 200) with a box
    // of 40 by 80 are hit from x 80 to 120 and y 120 to 200.
    bool hit = std::abs(position.x - feet.x) <= box.w / 2 && position.y <= feet.y && position.y >= feet.y - box.h;
    if (hit && !figure.getObjInfo().hasEnded() && figure.responseMouse()) return &figure;  // figures that are fading out do not count
  }
  return nullptr;
}
