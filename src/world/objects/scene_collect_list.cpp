/*
 * Keeps the map's gatherable objects, queues new ones so that a timed call can show them, and
 * searches for the nearest one the local player may gather. The searches share one test, and two
 * of them narrow it with a condition of their own.
 */
#include "world/objects/scene_collect_list.h"

#include "core/ticks.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int FRAMES_PER_COLLECT = 2;

bool canSelfCollect(const SceneCollectInfo& object) {
  auto& self = selfOnMap();
  // Without a local player nothing qualifies, so the searches built on this test come back empty.
  return self && object.canCollect(*self, false);
}
}  // namespace

SceneCollectList::SceneCollectList() { ticks().callEvery(FRAMES_PER_COLLECT, &SceneCollectList::showNext, this); }

void SceneCollectList::addCollect(Ref<SceneCollectInfo> object) {
  if (!find(object->getObjId())) storeWaiting(object);
}

void SceneCollectList::setCollectClientFlag(int64_t id) {
  // Stored before the lookup, so the id is remembered even if the object is not in the list.
  lastGatheredId = id;
  auto object = find(id);
  if (object && object->getTemplate().resetTime > 0) object->clientFlag = true;
}

void SceneCollectList::setCollectClientFlagFalse(int64_t id) {
  // A refusal for an earlier object must not erase a newer id: if 8 was gathered last, a call for
  // 7 leaves it at 8.
  if (lastGatheredId == id) lastGatheredId = 0;
  if (auto object = find(id)) object->clientFlag = false;
}

Ref<SceneCollectInfo> SceneCollectList::getSelectCollectNearPoint(Point position) const { return findNearest(position, canSelfCollect); }

Ref<SceneCollectInfo> SceneCollectList::getAFKCollectNearPoint(Point position) const {
  return findNearest(position, [](const SceneCollectInfo& object) { return object.getTemplate().canAFK && canSelfCollect(object); });
}

Ref<SceneCollectInfo> SceneCollectList::getNearlyCollectByTemplateId(int templateId, Point position) const {
  return findNearest(
      position, [&](const SceneCollectInfo& object) { return object.getTemplate().templateId == templateId && canSelfCollect(object); });
}
