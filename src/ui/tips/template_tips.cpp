/*
 * Turns rows of the static tables into the stages that StageTip draws. Three of the tooltips
 * convert a row with a local stageOf, look up the following row and pass both to showStages, with
 * nullopt where there is no following row. FiveEquipSuitTip shows a single set, so it adds its
 * rows itself and has to call drawLayout.
 */
#include "ui/tips/template_tips.h"

#include <algorithm>

#include "core/texts.h"
#include "core/words.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/companions/wing_rune_template.h"
#include "data/static/hero/lingmai_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/welfare/vip_template.h"
#include "engine/base/find.h"

LingmaiTip::LingmaiTip(const LingMaiTemplateInfo& layer, bool isActive) {
  constexpr int LAYERS_PER_STAGE = LingMaiTemplateList::LAYERS_PER_STAGE, MAX_NAME = 5;
  auto stageOf = [&](const LingMaiTemplateInfo& row) {
    bool endsStage = row.id > 0 && row.id % LAYERS_PER_STAGE == 0;
    // Only the last layer of a stage has a number of its own: id 2 * LAYERS_PER_STAGE gives
    // "LingmaiTip.text2". Other ids, including 0, and stages above the fifth use
    // "LingmaiTip.text5".
    int name = endsStage ? std::min(row.id / LAYERS_PER_STAGE, MAX_NAME) : MAX_NAME;
    return Stage{texts(formatText("LingmaiTip.text%s", name)), row.stageProps};
  };
  auto& layers = *allTemplates::lingmaiTemplateList;
  // Goes a whole stage ahead, not one layer: from id 0 to the row that ends the first stage. The
  // result may still be null below maxLevel, hence the second test before stageOf.
  auto* next = layer.id < layers.maxLevel() ? layers.getTemplate(layer.id + LAYERS_PER_STAGE) : nullptr;
  showStages(stageOf(layer), isActive, next ? std::optional(stageOf(*next)) : std::nullopt);
}

VipLevelTip::VipLevelTip(const VipTemplateInfo& level, bool isActive) {
  constexpr int MAX_LEVEL = 15;
  auto stageOf = [](const VipTemplateInfo& row) {
    return Stage{texts("VipLevelTip.text1") + std::to_string(row.level) + texts("VipLevelTip.text2"), row.baseAttrs};
  };
  // Level 14 still shows level 15 as its next stage; level 15 shows only itself.
  auto* next = level.level < MAX_LEVEL ? allTemplates::vipTemplateList->getTemplate(level.level + 1) : nullptr;
  showStages(stageOf(level), isActive, next ? std::optional(stageOf(*next)) : std::nullopt, Titles::plain);
}

// The bonus of a rune stage: all six properties, including those that the stage does not increase.
static std::vector<PropertyInfo> runeBonus(int stage) {
  std::vector<PropertyInfo> bonus;
  // Stage 0 and stages without a row give an empty bonus, so the tooltip then has a title without
  // properties.
  auto* row = stage >= 1 ? allTemplates::wingRuneTemplateList->getTemplate(WingRuneTemplateInfo::MAIN, stage) : nullptr;
  if (!row) return bonus;
  for (int id : PropertyType::wingProertyList) {
    auto* property = findBy(row->attrsList2, id, &PropertyInfo::propertyId);
    // A property missing from the row is added with only its id, which keeps the list and its
    // order the same for every stage.
    bonus.push_back(property ? *property : PropertyInfo{id});
  }
  return bonus;
}

WingRuneTip::WingRuneTip(int stage, bool isActive, std::span<const int> runeLevels) {
  auto stageOf = [&](int runeStage) {
    int level = runeStage * WingRuneTemplateInfo::LEVELS_PER_ROW;
    // If the required level were 20, side runes at 10, 20 and 25 would count as 2 reached.
    auto reached = std::ranges::count_if(runeLevels, [=](int rune) { return rune >= level; });
    return Stage{formatText("%s%s%s (%s/7) ", texts("WingRuneTip.text1"), level, texts(Word::level), reached), runeBonus(runeStage)};
  };
  // The table itself determines the last stage: it is the one without a successor among the MAIN
  // rows.
  bool isLastStage = !allTemplates::wingRuneTemplateList->getTemplate(WingRuneTemplateInfo::MAIN, stage + 1);
  showStages(stageOf(stage), isActive, isLastStage ? std::nullopt : std::optional(stageOf(stage + 1)));
}

FiveEquipSuitTip::FiveEquipSuitTip(int stage, CompanionKind::Kind kind) : StageTip(440) {
  constexpr int FIRST_SET_STAGE = 3;
  constexpr int FIRST_TITLE = 4;  // "FiveEquipSuitTip.text4" to "text10" are the titles, by CompanionKind
  bool isActive = stage > 0;
  int shownStage = isActive ? stage : FIRST_SET_STAGE;
  // Kind 1 gives text4 and kind 7 gives text10. The clamp keeps other values within these keys.
  addTitle(numeral(CompanionStage::grade(shownStage)) +
               texts(formatText("FiveEquipSuitTip.text%s", FIRST_TITLE + std::clamp<int>(kind, 1, 7) - 1)),
           isActive);
  // Looks up the set with the unclamped kind. Without a set, the title and the closing text
  // remain.
  if (auto* set = allTemplates::fiveEquipSuitTemplateList->getTemplate(shownStage, kind))
    addPropertys(set->propertys, isActive ? palette::brightLeaf : palette::stone);
  addRichLabel(texts("FiveEquipSuitTip.text3"));
  drawLayout();
}
