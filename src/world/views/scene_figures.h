#pragma once
// Everything that is seen on the map: a view for each record that the lists show, as long as the record lives.
#include <vector>

#include "core/events/scene.h"
#include "world/views/scene_attackable_role.h"

class SceneNpcInfo;

class SceneFigures : public Owner {  // globalManager.sceneModule->figures
 public:
  SceneFigures();
  BaseSceneObj* find(const SceneObjInfo& info) const;  // none: not shown yet, or never
  int count() const { return static_cast<int>(views_.size()); }
  void clear();        // the map is left: whose record has ended goes at once, and does not fade away on the next one
  void updateNames();  // who is friend and who is enemy has changed, or what is shown of them

 private:
  template <class View, class Info>
  void added(const Ref<Info>& info);
  void add(Ref<BaseSceneObj> view);
  void addPlayer(const Ref<ScenePlayerInfo>& player);
  void addGate(const Ref<SceneGateInfo>& gate);
  void tick();
  void updateVisibility();

  std::vector<Ref<BaseSceneObj>> views_;
  int frameCount_ = 0;
};
