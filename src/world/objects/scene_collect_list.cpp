#include "world/objects/scene_collect_list.h"

#include "core/ticks.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int COLLECT_PAUSE = 2;  // frames between the appearance of two objects

bool open(const SceneCollectInfo& object) {
  auto& self = selfOnMap();
  return self && object.canCollect(*self, false);
}
}  // namespace

SceneCollectList::SceneCollectList() { ticks().addTick(&SceneCollectList::tick, this); }

void SceneCollectList::tick() {
  if (auto next = showNext(COLLECT_PAUSE, [](auto&) { return true; })) show(next);
}

void SceneCollectList::addCollect(Ref<SceneCollectInfo> object) {
  if (!find(object->getObjId())) keepWaiting(object);
}

void SceneCollectList::setCollectClientFlag(int64_t id) {
  auto object = find(id);
  if (object && object->getTemplate().resetTime > 0) object->clientFlag = true;
}

void SceneCollectList::setCollectClientFlagFalse(int64_t id) {
  if (auto object = find(id)) object->clientFlag = false;
}

Ref<SceneCollectInfo> SceneCollectList::getSelectCollectNearPoint(Point place) const { return nearest(place, open); }

Ref<SceneCollectInfo> SceneCollectList::getAFKCollectNearPoint(Point place) const {
  return nearest(place, [](const SceneCollectInfo& object) { return object.getTemplate().canAFK && open(object); });
}

Ref<SceneCollectInfo> SceneCollectList::getNearlyCollectByTemplateId(int templateId, Point place) const {
  return nearest(place, [&](const SceneCollectInfo& object) { return object.getTemplate().templateId == templateId && open(object); });
}

void SceneCollectList::removeOutBrostCollect(const BrostCells& cells) {
  for (int64_t id : outside(cells)) remove(id);
}
