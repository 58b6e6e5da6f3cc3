#include "data/static/hero/lingmai_template.h"

#include "core/texts.h"
#include "data/static/hero/property_type.h"
#include "data/static/table/define_table.h"

Table<LingMaiTemplateList> allTemplates::lingmaiTemplateList{63, "lingmai"};

// Each layer of the spirit vein has the same eight points. A point adds only its value in the highest layer in which it has been lit.
std::vector<PropertyInfo> LingMaiTemplateList::pointValues(int level) const {
  auto* last = level > 0 ? getTemplate((level - 1) / POINTS + 1) : nullptr;
  if (!last) return {};
  auto* before = getTemplate(last->id - 1);
  auto values = last->props;
  for (auto point = static_cast<size_t>((level - 1) % POINTS + 1); point < values.size(); ++point)
    values[point].propertyValue = before ? propertyAt(before->props, point) : 0;
  return values;
}

double LingMaiTemplateList::getFight(int level) const { return combatPowerOf(pointValues(level)); }

std::string LingMaiTemplateList::getNameByLevel(int level) {
  constexpr int NAMES = 5, POINTS_PER_NAME = POINTS_PER_STAGE / NAMES;  // "LingMaiTemplateList.text1" to "text5"
  return texts(formatText("LingMaiTemplateList.text%s", std::max(0, level) / POINTS_PER_NAME % NAMES + 1));
}

std::string LingMaiTemplateList::getStageByLevel(int level) {
  constexpr int FIRST_TEXT = 6, STAGES = 5;  // "LingMaiTemplateList.text6" to "text11"
  return texts(formatText("LingMaiTemplateList.text%s", FIRST_TEXT + std::clamp(level / POINTS_PER_STAGE, 0, STAGES)));
}
