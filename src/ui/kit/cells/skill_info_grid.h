#pragma once
// A cell that shows a skill's picture and level.
#include "protocol/companion_kind.h"
#include "ui/kit/cells/base_grid.h"

class SkillInfoGrid : public BaseGrid {
 public:
  // `companionKind`: the companion that has the skill, from 1 = pet to 7 = dragon soul; 0 = no companion.
  explicit SkillInfoGrid(CompanionKind::Kind companionKind = CompanionKind::none) : companionKind_(companionKind) {}

  void setLevel(int level);  // 0 changes nothing
  int getLevel() const { return level_; }
  void setSkillType(int skillType);     // selects the picture that frames a child companion's skill
  void setUpIcon(bool shown) override;  // a tap on the arrow upgrades the companion's skill

 protected:
  std::string getPicPath() const override;

 private:
  void requestUpgrade();
  CompanionKind::Kind companionKind_;
  int level_ = 0;
  Ref<Label> levelLabel_;
  Ref<Sprite> typeFrame_, arrow_;
};
