/*
 * Holds the items on the ground by id and finds the nearest one that may be picked up; a new item
 * is shown at once instead of waiting its turn.
 */
#pragma once
#include "world/objects/scene_drop_info.h"
#include "world/objects/scene_obj_list.h"

class SceneDropList : public SceneObjList<SceneDropInfo, GlobalEventType::sceneInfo_addDrop> {
 public:
  void addDrop(Ref<SceneDropInfo> drop);
  void removeDrop(int64_t id) { remove(id); }
  void removeOutBrostItem(const BrostCells& cells) { removeOutside(cells); }
  Ref<SceneDropInfo> getItem(int64_t id) const { return find(id); }
  Ref<SceneDropInfo> getNearlyCanPickItem(Point position) const;
  void clear() { disposeAll(); }
};
