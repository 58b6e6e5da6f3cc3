#include "world/objects/scene_drop_list.h"

#include "world/objects/scene_info.h"

void SceneDropList::addDrop(Ref<SceneDropInfo> drop) {
  constexpr size_t MOST_DROPS = 500;  // limits the number of views, because each drop gets a view as soon as it is added
  if (find(drop->getObjId()) || records().size() >= MOST_DROPS) return;
  keep(drop);
  show(drop);
}

Ref<SceneDropInfo> SceneDropList::getNearlyCanPickItem(Point place) const {
  return nearest(place, [](const SceneDropInfo& drop) { return sceneInfo().rules.canPickup(drop); });
}

void SceneDropList::removeOutBrostItem(const BrostCells& cells) {
  for (int64_t id : outside(cells)) remove(id);
}
