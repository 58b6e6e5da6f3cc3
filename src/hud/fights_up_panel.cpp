/*
 * Builds a card for each power category from its template row, comparing the player's power there
 * with the value recommended for the level. The category number selects the icon, name, power
 * source and unlock level in separate places, which must agree on the numbering. A category that
 * is still locked shows its unlock level instead. The values are read once during construction, so
 * an open panel does not follow later changes.
 */
#include "hud/fights_up_panel.h"

#include <algorithm>

#include "core/texts.h"
#include "core/words.h"
#include "data/model/companions/companions.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/fight_up_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "ui/kit/controls/percent.h"

namespace {

// The icons of the categories, which are counted from 1. The first seven are the companions, in the order of their kinds.
constexpr const char* POWER_ICONS[] = {"icon/pet.png",   "icon/rider.png", "icon/wing.png",  "icon/sword.png", "icon/lotus.png",
                                       "icon/taiji.png", "icon/fang.png",  "icon/equip.png", "icon/gem.png"};
// These must match the last two places in POWER_ICONS. The functions below take any other number
// for a companion kind, so a new category needs a branch in each of them.
constexpr int EQUIPMENT = 8, GEMS = 9;
constexpr int MAX_POWER_GRADE = 7;

int64_t powerOf(int category) {
  if (category == EQUIPMENT) return static_cast<int64_t>(models::goodsInfoList->getEquipFight());
  if (category == GEMS) return models::baoshiInfo->fight;
  return models::companions->of(CompanionKind::Kind{category}).fight;
}

std::string powerName(int category) {
  if (category == EQUIPMENT) return texts("FightsUpPanel.equipment");
  if (category == GEMS) return texts("FightsUpPanel.gems");
  return companionFacts(CompanionKind::Kind{category}).name();
}

std::string gradeName(const FightUpTemplateInfo& row, int64_t power) {
  // Counts the thresholds reached, whatever their order: with scores of 0, 100 and 500, a power of
  // 120 reaches two and gives "FightsUpPanel.grade2". The clamp turns a count of 0 into grade 1
  // and limits long score lists to grade 7.
  auto grade = static_cast<int>(std::ranges::count_if(row.score, [power](int64_t minPower) { return power >= minPower; }));
  return texts(formatText("FightsUpPanel.grade%s", std::clamp(grade, 1, MAX_POWER_GRADE)));
}

int minLevelOf(int category) {
  if (category == EQUIPMENT) return NewModuleLevelConfig::furnaceLevel;
  if (category == GEMS) return NewModuleLevelConfig::baoshiLevel;
  return companionFacts(CompanionKind::Kind{category}).minPlayerLevel;
}

// The recommended power for the player's level. The brackets begin at level 50. Before, the recommendation grows with the cube of the
// level, as the power of a hero does. Levels above all brackets use the last one.
int64_t recommendedPower(const FightUpTemplateInfo& row) {
  constexpr int FIRST_LEVEL = 50, LEVELS_PER_BRACKET = 30;
  int64_t level = selfInfo().level;
  // At level 25 the factor is 1/8, so a first bracket of 8000 gives 1000. The division must come
  // last: dividing the cubes first would give 0 for each level below 50.
  if (level < FIRST_LEVEL) return numberAt(row.player_level, 0) * level * level * level / (FIRST_LEVEL * FIRST_LEVEL * FIRST_LEVEL);
  // Levels 50 to 79 give bracket 0, levels 80 to 109 give bracket 1.
  int bracket = static_cast<int>(level - FIRST_LEVEL) / LEVELS_PER_BRACKET;
  return numberAt(row.player_level, std::min(bracket, static_cast<int>(row.player_level.size()) - 1));
}

class FightsUpItem : public View {
 public:
  FightsUpItem(const FightUpTemplateInfo& row, PopUp& guide) : View("fightsUpItem") {
    // Categories count from 1 and the array from 0. The index is not checked here; FightsUpPanel
    // creates items only for categories within the array.
    showFrame("powerIcon", POWER_ICONS[row.cate - 1]);
    set("nameLabel", powerName(row.cate));
    int minLevel = minLevelOf(row.cate);
    bool isOpen = selfInfo().level >= minLevel;
    showUsable("goBtn", isOpen);
    if (isOpen) showPower(row);
    else showLock(minLevel);
    // The row is captured by reference, so the template list must keep it for as long as the card
    // exists.
    onTap("goBtn", [&row, &guide] {
      guide.dispose();
      triggers().handlerList(row.depoly);
    });
  }

 private:
  void showPower(const FightUpTemplateInfo& row) {
    int64_t power = powerOf(row.cate);
    int64_t recommended = recommendedPower(row);
    set("gradeLabel", gradeName(row, power));
    showColour("gradeLabel", power < recommended ? palette::vermilion : palette::jade);
    set("powerLabel", amountText(power), "/", amountText(recommended));
    // Capped so that the bar stops at full: 300 of a recommended 200 fills it, while the label
    // still shows both numbers.
    showPercent("powerBar", percentOf(std::min(power, recommended), recommended));
  }

  void showLock(int minLevel) {
    set("gradeLabel", minLevel, texts(Word::unlocksAtLevel));
    set("powerLabel", "");
    showPercent("powerBar", 0);
  }
};

}  // namespace

FightsUpPanel::FightsUpPanel() : PopUp("fightsUpPanel") {
  set("combatLabel", selfInfo().combat);
  int cardCount = static_cast<int>(std::size(POWER_ICONS));
  for (int card = 1; card <= cardCount; ++card) {
    auto* row = allTemplates::fightUpTemplateList->getInfos(card);
    // The card number selects the row and the place, but the content follows row->cate, which may
    // differ from it. A missing row or a category outside 1 to 9 leaves the place without a card.
    if (row && row->cate >= 1 && row->cate <= cardCount) put<FightsUpItem>(formatText("card%s", card), *row, *this);
  }
}
