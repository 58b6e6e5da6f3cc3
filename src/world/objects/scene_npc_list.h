#pragma once
#include "world/objects/scene_npc_info.h"
#include "world/objects/scene_obj_list.h"

class SceneMapList;

// The NPCs of the map, read from the table. Entering the same map again keeps them.
class SceneNpcList : public SceneObjList<SceneNpcInfo, GlobalEventType::sceneInfo_addNpc> {
 public:
  explicit SceneNpcList(SceneMapList& maps);
  Ref<SceneNpcInfo> getNpc(int64_t id) const { return find(id); }
  Ref<SceneNpcInfo> getNearlyNpc(Point position) const;
  void clear();

 private:
  void mapDataComplete(int path);
  void fleshNpcState();  // updates the quest marks of all NPCs
  void showNextNpc();
  int mapId_ = 0;  // id of the map to which these NPCs belong
};
