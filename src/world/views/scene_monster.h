/*
 * Adapts the fighting character's view to monsters: the table row determines size, name, shadow
 * and animations, and a click means attack.
 */
#pragma once
#include "world/objects/scene_monster_info.h"
#include "world/views/scene_attackable_role.h"

class SceneMonster : public SceneAttackableRole {
 public:
  explicit SceneMonster(SceneMonsterInfo& info);
  SceneMonsterInfo& getObjInfo() const override { return static_cast<SceneMonsterInfo&>(SceneAttackableRole::getObjInfo()); }
  /* False for monsters on the local player's side, even if they could otherwise be selected. */
  bool responseMouse() const override;
  Size getContentSize() const override;
  void doMouseClick() override;
  Point getBehitPos() const override;

 protected:
  Motions getMotions() const override;
  bool showShadow() const override;
  bool showName() const override;
  /* Follows the row's height, leaving 12 above the figure. */
  float getNameHeight() const override { return getContentSize().h + 12; }
  std::vector<SceneNameLabel::Line> getNameLines() const override;
  std::string getSelectIcon() const override { return "icon/selected3.png"; }
  bool showBloodLabel() const override;

 private:
  void ownerNameChangeHandler(int64_t id);
};
