#pragma once
#include "world/objects/scene_npc_info.h"
#include "world/objects/scene_obj_list.h"

class SceneMapList;

// Who stands on the map, from the table. Entering the same map again leaves them where they are.
class SceneNpcList : public SceneObjList<SceneNpcInfo, GlobalEventType::sceneInfo_addNpc> {
 public:
  explicit SceneNpcList(SceneMapList& maps);
  Ref<SceneNpcInfo> getNpc(int64_t id) const { return find(id); }
  Ref<SceneNpcInfo> getNearlyNpc(Point place) const;
  void clear();

 private:
  void mapDataComplete(int path);
  void fleshNpcState();  // what each has to do with tasks now
  void tick();
  int mapId_ = 0;  // whose people these are
};
