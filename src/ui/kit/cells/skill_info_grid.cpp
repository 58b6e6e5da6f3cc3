/*
 * Adds a level, a type frame and an upgrade arrow to the icon cell. The upgrade request is built
 * from level_ and the skill in the cell, so both have to be set before a tap on the arrow has an
 * effect.
 */
#include "ui/kit/cells/skill_info_grid.h"

#include "core/paths.h"
#include "data/static/goods/goods_type.h"
#include "protocol/companions.h"
#include "ui/kit/palette.h"

void SkillInfoGrid::setLevel(int level) {
  if (level <= 0) return;
  level_ = level;
  showText(levelLabel_, "Lv." + std::to_string(level), {0, -1}, palette::brightGold);
  levelLabel_->fontSize(20);  // large, because the cells of a companion's skills are scaled down
}

void SkillInfoGrid::setSkillType(int skillType) { showMark(typeFrame_, "outPic/childSkill_" + std::to_string(skillType) + ".png", {}); }

void SkillInfoGrid::setUpIcon(bool shown) {
  showMark(arrow_, shown ? "arrow/ui_arrow6.png" : "", {SIZE / 2 - 8, SIZE / 2 - 8});
  // Hiding an arrow that was never shown creates no sprite.
  if (!arrow_) return;
  arrow_->name("upIcon");
  arrow_->touchable(shown);
  arrow_->minTouchSize(52, 52);
  arrow_->onTap([this] { requestUpgrade(); });
}

void SkillInfoGrid::requestUpgrade() {
  constexpr int MAX_LEVEL = 6;
  auto* skill = getGoodsTempInfo();
  // Level 5 requests level 6. Level 0, which means that none was set, and level 6 send nothing.
  if (skill && level_ >= 1 && level_ < MAX_LEVEL) CommonMessageAdder::requestCompanionSkill(companionKind_, skill->templateId, level_ + 1);
}

std::string SkillInfoGrid::getPicPath() const {
  return paths::getDisplayItemPath(getGoodsTempInfo()->iconPath, GoodsIconPathType::SKILL_ICON);
}
