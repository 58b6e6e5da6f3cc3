#include "ui/tips/template_tips.h"

#include <algorithm>

#include "core/texts.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/companions/wing_rune_template.h"
#include "data/static/hero/lingmai_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/welfare/vip_template.h"

LingmaiTip::LingmaiTip(const LingMaiTemplateInfo& layer, bool active) {
  constexpr int STEP = LingMaiTemplateList::LAYERS_OF_A_STAGE, LAST_NAME = 5;
  auto stageOf = [&](const LingMaiTemplateInfo& row) {
    int name = row.id > 0 && row.id % STEP == 0 ? std::min(row.id / STEP, LAST_NAME) : LAST_NAME;
    return Stage{texts(filled("LingmaiTip.text%s", name)), row.stageProps};
  };
  auto& layers = *allTemplates::lingmaiTemplateList;
  auto* next = layer.id < layers.maxLevel() ? layers.getTemplate(layer.id + STEP) : nullptr;
  showStages(stageOf(layer), active, next ? std::optional(stageOf(*next)) : std::nullopt);
}

VipLevelTip::VipLevelTip(const VipTemplateInfo& level, bool active) {
  constexpr int TOP = 15;
  auto stageOf = [](const VipTemplateInfo& row) {
    return Stage{texts("VipLevelTip.text1") + std::to_string(row.level) + texts("VipLevelTip.text2"), row.baseAttrs};
  };
  auto* next = level.level < TOP ? allTemplates::vipTemplateList->getTemplate(level.level + 1) : nullptr;
  showStages(stageOf(level), active, next ? std::optional(stageOf(*next)) : std::nullopt, Titles::plain);
}

// The bonus of a rune stage: all six properties, including those that the stage does not increase.
static std::vector<PropertyInfo> runeBonus(int stage) {
  std::vector<PropertyInfo> bonus;
  auto* row = stage >= 1 ? allTemplates::wingRuneTemplateList->getTemplate(WingRuneTemplateInfo::MAIN, stage) : nullptr;
  if (!row) return bonus;
  for (int id : PropertyType::wingProertyList) {
    auto given = std::ranges::find(row->attrsList2, id, &PropertyInfo::propertyId);
    bonus.push_back(given == row->attrsList2.end() ? PropertyInfo{id} : *given);
  }
  return bonus;
}

WingRuneTip::WingRuneTip(int stage, bool active, std::span<const int> runeLevels) {
  auto stageOf = [&](int shown) {
    int level = shown * WingRuneTemplateInfo::LEVELS_OF_A_ROW;
    auto reached = std::ranges::count_if(runeLevels, [=](int rune) { return rune >= level; });
    return Stage{filled("%s%s%s (%s/7) ", texts("WingRuneTip.text1"), level, texts("common.btnlabel48"), reached), runeBonus(shown)};
  };
  bool last = !allTemplates::wingRuneTemplateList->getTemplate(WingRuneTemplateInfo::MAIN, stage + 1);
  showStages(stageOf(stage), active, last ? std::nullopt : std::optional(stageOf(stage + 1)));
}

FiveEquipSuitTip::FiveEquipSuitTip(int stage, int kind) : StageTip(440) {
  constexpr int STEPS = 3;  // stages per grade; the first set bonus needs a full grade
  bool active = stage > 0;
  int shown = active ? stage : STEPS;
  addTitle(numeral((shown + STEPS - 1) / STEPS) + texts(filled("FiveEquipSuitTip.text%s", std::clamp(kind, 1, 7) + 3)), active);
  if (auto* set = allTemplates::fiveEquipSuitTemplateList->getTemplate(shown, kind))
    addPropertys(set->propertys, active ? palette::brightLeaf : palette::stone);
  addRichLabel(texts("FiveEquipSuitTip.text3"));
  drawLayout();
}
