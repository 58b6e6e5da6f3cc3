#include "world/objects/scene_drop_list.h"

#include "world/objects/scene_info.h"

void SceneDropList::addDrop(Ref<SceneDropInfo> drop) {
  constexpr size_t MAX_DROPS = 500;  // limits the number of views, because each drop gets a view as soon as it is added
  if (find(drop->getObjId()) || records().size() >= MAX_DROPS) return;
  store(drop);
  show(drop);
}

Ref<SceneDropInfo> SceneDropList::getNearlyCanPickItem(Point position) const {
  return findNearest(position, [](const SceneDropInfo& drop) { return sceneInfo().rules.canPickup(drop); });
}
