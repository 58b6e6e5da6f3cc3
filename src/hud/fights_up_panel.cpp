#include "hud/fights_up_panel.h"

#include <algorithm>

#include "core/texts.h"
#include "data/model/companions/companions.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/fight_up_template.h"
#include "ui/kit/controls/percent.h"

namespace {

// The icons of the categories, which are counted from 1. The first seven are the companions, in the order of their kinds.
constexpr const char* POWER_ICONS[] = {"icon/pet.png",   "icon/rider.png", "icon/wing.png",  "icon/sword.png", "icon/lotus.png",
                                       "icon/taiji.png", "icon/fang.png",  "icon/equip.png", "icon/gem.png"};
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
  auto grade = static_cast<int>(std::ranges::count_if(row.score, [power](int64_t minPower) { return power >= minPower; }));
  return texts(formatText("FightsUpPanel.grade%s", std::clamp(grade, 1, MAX_POWER_GRADE)));
}

// The recommended power for the player's level. Levels outside of all brackets use the nearest one.
int64_t recommendedPower(const FightUpTemplateInfo& row) {
  constexpr int FIRST_LEVEL = 50, LEVELS_PER_BRACKET = 30;
  int bracket = std::max(0, selfInfo().level - FIRST_LEVEL) / LEVELS_PER_BRACKET;
  return numberAt(row.player_level, std::min(bracket, static_cast<int>(row.player_level.size()) - 1));
}

class FightsUpItem : public View {
 public:
  FightsUpItem(const FightUpTemplateInfo& row, PopUp& guide) : View("fightsUpItem") {
    int64_t power = powerOf(row.cate);
    int64_t recommended = recommendedPower(row);
    showFrame("powerIcon", POWER_ICONS[row.cate - 1]);
    set("nameLabel", powerName(row.cate));
    set("gradeLabel", gradeName(row, power));
    showColour("gradeLabel", power < recommended ? palette::vermilion : palette::jade);
    set("powerLabel", amountText(power), "/", amountText(recommended));
    showPercent("powerBar", percentOf(std::min(power, recommended), recommended));
    onTap("goBtn", [&row, &guide] {
      guide.dispose();
      triggers().handlerList(row.depoly);
    });
  }
};

}  // namespace

FightsUpPanel::FightsUpPanel() : PopUp("fightsUpPanel") {
  set("combatLabel", selfInfo().combat);
  int cardCount = static_cast<int>(std::size(POWER_ICONS));
  for (int card = 1; card <= cardCount; ++card) {
    auto* row = allTemplates::fightUpTemplateList->getInfos(card);
    if (row && row->cate >= 1 && row->cate <= cardCount) put<FightsUpItem>(formatText("card%s", card), *row, *this);
  }
}
