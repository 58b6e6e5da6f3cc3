#include "ui/kit/cells/skill_info_grid.h"

#include "core/paths.h"
#include "data/static/goods/goods_type.h"
#include "ui/kit/palette.h"

void SkillInfoGrid::setLevel(int level) {
  if (level <= 0) return;
  level_ = level;
  showText(levelLabel_, "Lv." + std::to_string(level), {0, -1}, palette::brightGold);
}

void SkillInfoGrid::clearSkill() {
  showPicture("");
  showText(levelLabel_, "", {0, -1}, {});
}

std::string SkillInfoGrid::getPicPath() const {
  return paths::getDisplayItemPath(getGoodsTempInfo()->iconPath, GoodsIconPathType::SKILL_ICON);
}
