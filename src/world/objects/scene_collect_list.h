#pragma once
#include "world/objects/scene_collect_info.h"
#include "world/objects/scene_obj_list.h"

class SceneCollectList : public SceneObjList<SceneCollectInfo, GlobalEventType::sceneInfo_addCollect> {
 public:
  SceneCollectList();
  void addCollect(Ref<SceneCollectInfo> object);
  void removeCollect(int64_t id) { remove(id); }
  Ref<SceneCollectInfo> getCollect(int64_t id) const { return find(id); }
  void setCollectClientFlag(int64_t id);       // called when the local player has gathered the object
  void setCollectClientFlagFalse(int64_t id);  // called when the server has not let the player gather the object

  // The nearest object that the local player may gather: of any kind, of the kinds allowed in auto-fight, or of one kind.
  Ref<SceneCollectInfo> getSelectCollectNearPoint(Point place) const;
  Ref<SceneCollectInfo> getAFKCollectNearPoint(Point place) const;
  Ref<SceneCollectInfo> getNearlyCollectByTemplateId(int templateId, Point place) const;

  void removeOutBrostCollect(const BrostCells& cells);
  void clear() { disposeAll(); }

 private:
  void tick();
};
