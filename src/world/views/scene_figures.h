#pragma once
// The views of all objects on the map. A view is added when a list in sceneInfo() reports that the object is to be shown, and stays until
// the object leaves the map.
#include <vector>

#include "core/events/scene.h"
#include "world/views/scene_attackable_role.h"

class SceneNpcInfo;

class SceneFigures : public Owner {  // the instance is globalManager.sceneModule->figures
 public:
  SceneFigures();
  BaseSceneObj* find(const SceneObjInfo& info) const;  // nullptr if the object has no view, or none yet
  int count() const { return static_cast<int>(views_.size()); }
  void clear();        // called on leaving the map: removes the views of vanished objects, which would otherwise fade out on the next map
  void updateNames();  // called when other players become enemies or allies, or when the settings for names change

 private:
  template <class View, class Info>
  void addView(const Ref<Info>& info);
  void add(Ref<BaseSceneObj> view);
  void addPlayer(const Ref<ScenePlayerInfo>& player);
  void addGate(const Ref<SceneGateInfo>& gate);
  void tick();
  void updateVisibility();

  std::vector<Ref<BaseSceneObj>> views_;
  int frameCount_ = 0;
};
