#include "world/map/lib_scene_obj_controller.h"

#include <algorithm>
#include <cmath>

#include "core/ticks.h"
#include "engine/app/app.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int FRAMES_PER_SORT = 5;

void updatePosition(SceneObjNode& figure) {
  Point feet = figure.getObjInfo().getPosition();
  figure.position(feet.x, app().windowSize().h - feet.y);
}
}  // namespace

LibSceneObjController::LibSceneObjController(Node& layer) : layer_(layer) { ticks().addTick(&LibSceneObjController::tick, this); }

void LibSceneObjController::moveSceneObj(SceneObjNode& figure) {
  auto found = std::ranges::find(zList_, &figure, [](auto& each) { return each.figure.get(); });
  if (found != zList_.end()) {
    found->hasMoved = true;
  } else if (figure.getFigureVisible()) {
    updatePosition(figure);
    layer_.add(figure, static_cast<int>(zList_.size()) + 1);
    zList_.push_back({figure, true});
  }
}

void LibSceneObjController::removeSceneObj(SceneObjNode& figure) {
  figure.detach();
  std::erase_if(zList_, [&](auto& each) { return each.figure == &figure; });
}

void LibSceneObjController::tick() {
  for (auto& [figure, hasMoved] : zList_) {
    if (!hasMoved) continue;
    hasMoved = false;
    updatePosition(*figure);
    isSorted_ = false;
  }
  ++frameCount_;
  if (frameCount_ % FRAMES_PER_SORT != 0 || isSorted_) return;
  isSorted_ = true;
  doSort();
}

void LibSceneObjController::doSort() {
  std::ranges::stable_sort(zList_, [](auto& a, auto& b) {
    auto &back = a.figure->getObjInfo(), &front = b.figure->getObjInfo();
    float backY = back.getPosition().y, frontY = front.getPosition().y;
    if (backY != frontY) return backY < frontY;
    auto* self = static_cast<SceneObjInfo*>(selfOnMap().get());  // at the same y, the local player is drawn in front
    if (&back == self || &front == self) return &front == self && &back != self;
    return back.getObjId() > front.getObjId();
  });
  for (size_t i = 0; i < zList_.size(); ++i) zList_[i].figure->z(static_cast<int>(i) + 1);
}

SceneObjNode* LibSceneObjController::getSelectObj(Point position) const {
  for (size_t i = zList_.size(); i-- > 0;) {
    SceneObjNode& figure = *zList_[i].figure;
    Point feet = figure.getObjInfo().getPosition();
    Size box = figure.getContentSize();
    bool hit = std::abs(position.x - feet.x) <= box.w / 2 && position.y <= feet.y && position.y >= feet.y - box.h;
    if (hit && !figure.getObjInfo().hasEnded() && figure.responseMouse()) return &figure;  // figures that are fading out do not count
  }
  return nullptr;
}
