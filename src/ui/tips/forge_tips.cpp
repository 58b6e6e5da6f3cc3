/*
 * Fills the tooltips for strengthening, gem levels, the gem total and the martial soul. Three of
 * them work out a current stage and, if there is one, the stage after it, and leave the display to
 * showStages. The gem total adds its own rows and ends with drawLayout.
 */
#include "ui/tips/forge_tips.h"

#include <algorithm>
#include <map>

#include "core/texts.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/equip_strength_info.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/gem_template.h"
#include "data/static/goods/wuhun_template.h"

namespace {
std::string countText(int64_t count) { return formatText("（%s/%s）", count, BaoshiInfo::EQUIPMENT_SLOT_COUNT); }

// Only a tier that completes a stage has a name; others give an empty string. Stage 10 uses text12
// and stage 11 uses text14, which skips text13.
std::string soulStageName(int tier) {
  constexpr int NAMED_STAGE_COUNT = 30;
  int stage = tier / WuHunTemplateList::TIERS_PER_STAGE;
  bool hasName = tier % WuHunTemplateList::TIERS_PER_STAGE == 0 && stage >= 1 && stage <= NAMED_STAGE_COUNT;
  if (!hasName) return "";
  return texts(formatText("WuhunTip.text%s", stage + (stage <= 10 ? 2 : 3)));  // text3 to text33, without text13, which is no name
}
}  // namespace

EquipStrengthTip::EquipStrengthTip(const EquipStrengthInfo& worn) {
  valuePrefix_ = "+";
  auto stageOf = [&](int level, const std::string& mark = "") {
    auto* bonus = allTemplates::equipStrengthTemplateList->getTemplate(level);
    // Pieces above the level count too: with levels 5, 7 and 10, two pieces have reached level 7.
    auto pieces = std::ranges::count_if(worn.equipList, [level](auto& piece) { return piece->strengthLevel >= level; });
    return Stage{texts("EquipStrengthTip.text2") + std::to_string(level) + countText(pieces) + mark,
                 bonus ? bonus->baseAttrs : std::vector<PropertyInfo>{}};
  };
  auto [reached, next] = allTemplates::equipStrengthTemplateList->getStrengthLevel(worn.strengthLevel);
  std::optional<Stage> preview;
  if (next != reached) preview = stageOf(next, texts("EquipStrengthTip.text1"));
  // Before the first bonus is reached, the next one takes the main place, marked as not reached.
  showStages(stageOf(reached > 0 ? reached : next), reached > 0, preview, Titles::plain);
}

BaoshiAdditionTip::BaoshiAdditionTip(const BaoshiInfo& gems) {
  int reached = gems.getAdditionLevel();
  std::optional<Stage> now, next;
  for (auto& bonus : allTemplates::baoshiAdditionTemplateList->getTemplates()) {
    Stage stage{texts("BaoshiAdditionTip.title", bonus.level) + countText(gems.getAdditionCount(bonus.level)), bonus.propertys};
    if (bonus.level == reached) now = stage;
    // The first higher level found wins, so the templates must be sorted by rising level.
    if (bonus.level > reached && !next) next = stage;
  }
  showStages(now.value_or(next.value_or(Stage{})), now.has_value(), next, Titles::plain);
}

BaoshiDesTip::BaoshiDesTip(const BaoshiInfo& gems) : StageTip(440) {
  // Adds up the first property of each gem by its id, so 30 and 45 of the same property become one
  // row with 75.
  std::map<int, double> sums;
  for (int equipmentSlot = 0; equipmentSlot < BaoshiInfo::EQUIPMENT_SLOT_COUNT; ++equipmentSlot)
    for (auto& gem : gems.getBaoshiInfoByPlace(equipmentSlot).slots) {
      auto* row = allTemplates::baoshiTemplateList->getGem(equipmentSlot, gem.level);
      if (row && !row->propertys.empty()) sums[row->propertys[0].propertyId] += row->propertys[0].propertyValue;
    }
  std::vector<PropertyInfo> propertys;
  for (auto [id, value] : sums) propertys.push_back({id, value});

  addRichLabel(texts("BaoshiDesTip.help"));
  addLine();
  addPropertys(propertys, palette::brightLeaf);
  setFightTotle(gems.fight);
  drawLayout();
}

WuhunTip::WuhunTip(const WuHunTemplateInfo& tier, bool isActive) {
  std::optional<Stage> preview;
  // After the last stage no template is found, and the preview is left out.
  if (auto* next = allTemplates::wuhunTemplateList->getTemplate(tier.wuhunLevel + WuHunTemplateList::TIERS_PER_STAGE))
    preview = Stage{soulStageName(next->wuhunLevel), next->attr2};
  showStages({soulStageName(tier.wuhunLevel), tier.attr2}, isActive, preview);
}
