/*
 * Fills a skill card and keeps its grey state, level and arrow in step with the learned level.
 * setSkillTemplate() sets the fixed parts and ends in updateInfo(), which can be called again when
 * data change.
 */
#include "features/skills/skill_item_grid.h"

#include "core/paths.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/hero/skill_rules.h"
#include "data/static/goods/goods_type.h"
#include "data/static/hero/skill_template.h"

// A stored level above the top is cut, so 12 of 10 counts as 10. totalLevel() must not be
// negative, or the clamp is undefined.
int learnedLevel(const SkillTemplateInfo& skill) {
  auto learned = models::skillList->getSkillByGroupId(skill.templateId);
  return learned ? std::clamp(learned->level, 0, skill.totalLevel()) : 0;
}

std::string skillIconPath(std::string_view icon) { return paths::getDisplayItemPath(icon, GoodsIconPathType::SKILL_ICON); }

void SkillItemGrid::setSkillTemplate(const SkillTemplateInfo* skill) {
  skill_ = skill;
  enabled(skill != nullptr);
  if (skill) {
    set("name_label", skill->name);
    set("type_label", skill->getDes2());
    showPicture("skill_icon", skillIconPath(skill->iconPath), SourceStaticType::neverClear);
  }
  updateInfo();
}

void SkillItemGrid::updateInfo() {
  // Set before the return, so that an empty card answers false.
  canUpgrade_ = skill_ && SkillUtils::findSkillObstacle(*skill_).empty();
  if (!skill_) return;
  int level = learnedLevel(*skill_);
  showGrey("skill_icon", level == 0);
  bool hasLevel = level > 0 && !skill_->isDefault();
  set("level_label", hasLevel ? formatText("Lv.%s", level) : "");
  // Overrides an earlier hideUpIcon(). A default skill shows no arrow even when canUpgrade() is
  // true.
  show("up_icon", canUpgrade_ && !skill_->isDefault());
}
