#pragma once
// Pets and child companions. They follow their owner and have the owner's id.
#include "data/model/hero/character_info.h"
#include "world/objects/follow_behavior.h"
#include "world/objects/scene_attackable_info.h"

class ScenePlayerInfo;
struct PetTemplateInfo;

class SceneFollowerInfo : public SceneAttackableInfo {
 public:
  Ref<CharacterInfo> characterInfo;

  SceneFollowerInfo(SceneObjType::Type type, FollowBehavior::Distances distances, ScenePlayerInfo& owner);
  const PetTemplateInfo& getFigure() const { return *figure_; }  // the row that defines its appearance
  Point getOffset() const { return offset_; }                    // offset of the picture from the follower's feet
  bool isSelf() const;                                           // whether the local player is the owner
  void setFollower(ScenePlayerInfo& owner);                      // makes this record follow `owner`
  std::string getName() const override;
  int getLevel() const override;

 protected:
  void setPicture(const PetTemplateInfo& row);
  void setPicture(const PetTemplateInfo& row, const std::string& picture, int offsetX, int offsetY);

 private:
  FollowBehavior followBehavior_;
  const PetTemplateInfo *template_ = nullptr, *figure_ = nullptr;
  Point offset_;
};

class ScenePetInfo : public SceneFollowerInfo {
 public:
  ScenePetInfo(ScenePlayerInfo& owner, int templateId);
  void setTemplate(int templateId);
  Colour getNameColor() const override { return ColorType::COLORYELLOW; }

 private:
  void showFigure();
  int templateId_ = 0;
};

class SceneChildInfo : public SceneFollowerInfo {
 public:
  struct Details {
    int sex = 0, stage = 0, fazhenId = 0, fashionId = 0;
    std::string name;
  };

  SceneChildInfo(ScenePlayerInfo& owner, const Details& details);
  void setChildInfo(const Details& details);  // dispatches playerInfo_fazhenTemplate if the stage or the magic circle has changed
  int getStage() const { return details_.stage; }
  int getFazhenId() const { return details_.fazhenId; }  // id of the child's magic circle
  std::string getName() const override { return details_.name.empty() ? SceneFollowerInfo::getName() : details_.name; }
  Colour getNameColor() const override { return ColorType::COLORBLUE; }

 private:
  Details details_;
};
