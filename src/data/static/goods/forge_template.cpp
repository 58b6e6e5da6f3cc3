/*
 * Defines the forging tables and answers questions about their rows: what an advance needs, how
 * far a stage raises a property, and which strengthening bonus comes next.
 */
#include "data/static/goods/forge_template.h"

#include <algorithm>
#include <cmath>

#include "core/texts.h"
#include "data/static/table/define_table.h"

Table<StrengthPropertyTemplateList> allTemplates::strengthPropertyTemplateList{27, "strengthProperty"};
Table<StrengthCostTemplateList> allTemplates::strengthCostTemplateList{28, "strengthCost"};
Table<EquipStrengthTemplateList> allTemplates::equipStrengthTemplateList{50, "equipStrength"};
Table<FurnaceAdvanceTemplateList> allTemplates::furnaceAdvanceTemplateList{71, "furnaceAdvance"};
Table<EquipStrengthLevelTemplateList> allTemplates::equipStrengthLevelTemplateList{90, "equipStrengthLevel"};

std::optional<GoodsEntry> FurnaceAdvanceTemplateInfo::getNeedInfoByType(CategoryType::Category category) const {
  auto* need = findBy(needList, category, &Need::category);
  return need ? std::optional(GoodsEntry{need->templateId, need->count}) : std::nullopt;
}

std::string FurnaceAdvanceTemplateList::getStageName(int stage) {
  if (stage < 1 || stage > 3) return "";
  return texts("FurnaceAdvanceTemplateList.text" + std::to_string(stage));
}

// Multiplies before it divides. Otherwise, rounding errors could turn 100 plus 10 % into 111.
double FurnaceAdvanceTemplateList::raisedByStage(double value, int stage) const {
  // Stage 0, or a stage without a row, leaves the value as it is, without rounding.
  auto* row = stage > 0 ? getTemplate(stage) : nullptr;
  return row ? std::ceil(value * (100 + row->addPre) / 100) : value;
}

// The bonuses must come in ascending order of level, since the loop stops at the first one above
// `level`. With bonuses at 10, 20 and 30, level 25 gives reached 20 and next 30, and level 5 gives
// 0 and 10.
EquipStrengthTemplateList::Steps EquipStrengthTemplateList::getStrengthLevel(int level) const {
  Steps steps;
  for (auto& bonus : getTemplates()) {
    steps.next = bonus.level;
    if (bonus.level > level) break;
    steps.reached = bonus.level;
  }
  return steps;
}
