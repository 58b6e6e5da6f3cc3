/*
 * Defines the child tables and answers questions about their rows. Lookups that find no row return
 * an empty or neutral value, so callers such as childProperties() can add the results without a
 * check.
 */
#include "data/static/child/child_template.h"

#include "data/static/table/define_table.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Table<ChildTemplateList> allTemplates::childTemplateList{135, "child"};
Table<ChildStageTemplateList> allTemplates::childStageTemplateList{136, "childStage"};
Table<ChildSkillAttrTemplateList> allTemplates::childSkillAttrTemplateList{137, "childSkillAttr"};
Table<ChildSkillExpTemplateList> allTemplates::childSkillExpTemplateList{138, "childSkillExp"};
Table<ChildEquipTemplateList> allTemplates::childEquipTemplateList{139, "childEquip"};
Table<ChildLingshiTemplateList> allTemplates::childLingshiTemplateList{140, "childLingshi"};

const ChildTemplateInfo& ChildTemplateList::first() const {
  // It is static because the function returns a reference, which must outlive the call.
  static const ChildTemplateInfo none;
  return getTemplates().empty() ? none : getTemplates().front();
}

std::vector<PropertyInfo> ChildSkillAttrTemplateList::getProperty(int skillId, int stage, int level) const {
  auto* row = getTemplate(skillId, stage, level);
  if (!row) logOnce(formatText("child skill %s", skillId), formatText("id=%sstage=%slevel=%s配置表中未找到", skillId, stage, level));
  return row ? row->property : std::vector<PropertyInfo>{};
}

int ChildSkillExpTemplateList::getMaxLevel(int stage) const {
  // Any row of the stage will do, as each carries `maxLevel`; the first one is taken.
  auto* row = findBy(getTemplates(), stage, &ChildSkillExpTemplateInfo::stage);
  return row ? row->maxLevel : 0;
}

int ChildSkillExpTemplateList::getChildSkillPercent(int stage, int level, int exp) const {
  auto* next = getTemplate(stage, level + 1);
  // A next row above the stage's maximum level counts as no next level. The check of `exp` also
  // prevents a division by zero.
  if (!next || next->maxLevel <= level || next->exp <= 0) return 100;
  // `totleExp - exp` of the next row is where the current level starts. With 500 and 200 there,
  // 350 experience is 50 of 200, so 25 percent.
  return static_cast<int>(std::clamp<int64_t>(100 * (int64_t{exp} - next->totleExp + next->exp) / next->exp, 0, 100));
}

int64_t ChildEquipTemplateInfo::getEquipMaxProperty(int propertyId) const {
  auto* range = findBy(randList, propertyId, &PropertyRange::propertyId);
  return range ? range->highest : 0;
}
