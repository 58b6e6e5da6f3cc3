#pragma once
#include "world/objects/scene_collect_info.h"
#include "world/objects/scene_obj_list.h"

class SceneCollectList : public SceneObjList<SceneCollectInfo, GlobalEventType::sceneInfo_addCollect> {
 public:
  int64_t lastGatheredId = 0;  // what the local player has gathered last; 0 = nothing, or the server has refused or rewarded it

  SceneCollectList();
  void addCollect(Ref<SceneCollectInfo> object);
  void removeCollect(int64_t id) { remove(id); }
  void removeOutBrostCollect(const BrostCells& cells) { removeOutside(cells); }
  Ref<SceneCollectInfo> getCollect(int64_t id) const { return find(id); }
  void setCollectClientFlag(int64_t id);       // called when the local player has gathered the object
  void setCollectClientFlagFalse(int64_t id);  // called when the server has not let the player gather the object

  // The nearest object that the local player may gather: of any kind, of the kinds allowed in auto-fight, or of one kind.
  Ref<SceneCollectInfo> getSelectCollectNearPoint(Point position) const;
  Ref<SceneCollectInfo> getAFKCollectNearPoint(Point position) const;  // unused
  Ref<SceneCollectInfo> getNearlyCollectByTemplateId(int templateId, Point position) const;

  void clear() {
    lastGatheredId = 0;
    disposeAll();
  }
};
