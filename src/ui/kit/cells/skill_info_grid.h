#pragma once
// A cell for a skill.
#include "ui/kit/cells/base_grid.h"

class SkillInfoGrid : public BaseGrid {
 public:
  void setLevel(int level);  // 0 leaves what stands there
  int getLevel() const { return level_; }
  void showSelectIcon(bool shown) { showMark(selectIcon_, shown ? "icon/ui_copy_selectLight.png" : "", {}, 1.3f); }
  void clearSkill();

 protected:
  std::string getPicPath() const override;

 private:
  int level_ = 0;
  Ref<Label> levelLabel_;
  Ref<Sprite> selectIcon_;
};
