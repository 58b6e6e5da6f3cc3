#pragma once
#include "world/objects/scene_follower_info.h"
#include "world/views/scene_attackable_role.h"

// A pet. It is visible only if its owner is. In some dungeons only the effects of its buffs are shown.
class ScenePet : public SceneAttackableRole {
 public:
  explicit ScenePet(SceneFollowerInfo& info);
  SceneFollowerInfo& getObjInfo() const override { return static_cast<SceneFollowerInfo&>(SceneAttackableRole::getObjInfo()); }
  bool checkShow() const override;
  bool responseMouse() const override { return false; }

 protected:
  Motions getMotions() const override;
  void scaleValueUpdate(float) override {}  // buffs do not change its size
  void onLookChange() override;             // called when it has grown or changed its costume
  bool hideName() const override { return !getCharacter(); }
  bool showBloodLabel() const override { return getCharacter() != nullptr; }
  float getNameHeight() const override;
  std::vector<SceneNameLabel::Line> getNameLines() const override { return {{getObjInfo().getName(), getObjInfo().getNameColor(), true}}; }
};

// A child companion. Once it has grown, it has a magic circle under its feet.
class SceneChild : public ScenePet {
 public:
  explicit SceneChild(SceneChildInfo& info);
  void init() override;
  SceneChildInfo& getObjInfo() const override { return static_cast<SceneChildInfo&>(ScenePet::getObjInfo()); }

 protected:
  bool showShadow() const override { return ScenePet::showShadow() && !magicCircle_.effect; }

 private:
  void updateFazhenEffect();
  AttachedEffect magicCircle_;
};
