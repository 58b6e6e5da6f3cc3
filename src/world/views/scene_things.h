/*
 * The four views share BaseSceneObj and override only what differs: size, label, icons, visibility
 * and the reaction to taps. Each getObjInfo narrows the base result with an unchecked cast, which
 * is valid because the constructor accepts only the matching data type.
 */
#pragma once
// Static map objects: NPCs, things to gather, dropped items, gates.
#include "world/objects/scene_collect_info.h"
#include "world/objects/scene_drop_info.h"
#include "world/objects/scene_gate_list.h"
#include "world/objects/scene_npc_info.h"
#include "world/views/base_scene_obj.h"
#include "world/views/drop_effect.h"

class SceneNpc : public BaseSceneObj {
 public:
  explicit SceneNpc(SceneNpcInfo& info);
  SceneNpcInfo& getObjInfo() const override { return static_cast<SceneNpcInfo&>(BaseSceneObj::getObjInfo()); }
  // NPCs and gates must also be in sight; gathering points and drops keep the base rule.
  bool checkShow() const override { return BaseSceneObj::checkShow() && isInSight(); }
  Size getContentSize() const override;
  void doMouseClick() override;

 protected:
  bool showName() const override;
  // Derived from the template's picture height: a picture 120 high puts the name at 132.
  float getNameHeight() const override { return getContentSize().h + 12; }
  std::string getSelectIcon() const override { return "icon/selected2.png"; }

 private:
  void taskStateUpdate();
  // Created by this initializer, so it exists before the constructor adds it as a child.
  Ref<Sprite> questMark_ = make<Sprite>();
};

class SceneCollect : public BaseSceneObj {
 public:
  explicit SceneCollect(SceneCollectInfo& info);
  SceneCollectInfo& getObjInfo() const override { return static_cast<SceneCollectInfo&>(BaseSceneObj::getObjInfo()); }
  bool responseMouse() const override { return getCharacter() && BaseSceneObj::responseMouse(); }
  void doMouseClick() override;

 protected:
  float getNameHeight() const override;
  std::string getCampIcon() const override;
};

class SceneDrop : public BaseSceneObj {
 public:
  explicit SceneDrop(SceneDropInfo& info);
  SceneDropInfo& getObjInfo() const override { return static_cast<SceneDropInfo&>(BaseSceneObj::getObjInfo()); }
  void doMouseClick() override;

 private:
  // Its constructor receives the view itself, whose base part is already built at that point.
  DropEffect effect_;
};

class SceneGate : public BaseSceneObj {
 public:
  explicit SceneGate(SceneGateInfo& info);
  SceneGateInfo& getObjInfo() const override { return static_cast<SceneGateInfo&>(BaseSceneObj::getObjInfo()); }
  bool checkShow() const override { return BaseSceneObj::checkShow() && isInSight(); }
  void doMouseClick() override;

 protected:
  // Fixed, because the gate is drawn as an attached effect and creates no figure to measure.
  float getNameHeight() const override { return 100; }
  std::vector<SceneNameLabel::Line> getNameLines() const override { return {{getObjInfo().getName(), ColorType::COLORYELLOW}}; }

 private:
  AttachedEffect gateEffect_;
};
