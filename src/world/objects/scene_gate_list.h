#pragma once
#include "data/static/world/gate_template.h"
#include "world/objects/scene_obj_list.h"

class SceneMapList;

class SceneGateInfo : public SceneObjInfo {
 public:
  explicit SceneGateInfo(const GateTemplateInfo& row);
  const GateTemplateInfo& getTemplate() const { return template_; }
  std::string getName() const override { return template_.getNextMapName(); }

 private:
  const GateTemplateInfo& template_;
};

// The gates of the current map, which lead to other maps, including hidden gates. The list is kept if the hero enters the same map again.
class SceneGateList : public SceneObjList<SceneGateInfo, GlobalEventType::sceneInfo_addGate> {
 public:
  explicit SceneGateList(SceneMapList& maps);
  const Records& getGates() const { return records(); }
  Ref<SceneGateInfo> getNearlyGate(Point position) const;  // the gate that a player at this point walks into, or nullptr
  void clear();

 private:
  void mapDataComplete(int path);
  int mapId_ = 0;
};
