#include "data/model/hero/skill_rules.h"

#include <algorithm>
#include <optional>

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/skill_template.h"

namespace SkillUtils {
namespace {

int levelOf(int skillId) {
  auto skill = models::skillList->getSkillByGroupId(skillId);
  return skill ? skill->level : 0;
}

bool hasBooks(const SkillTemplateInfo& skill, int level) {
  auto books = skill.booksFor(level);
  return models::goodsInfoList->getGoodsCount(books.goodsTemplateId) >= books.count;
}

// The first thing that stands in the way of a level; "" = something that the player sees without words.
std::optional<const char*> obstacle(const SkillTemplateInfo& skill, int level) {
  auto& player = selfInfo();
  if (level > skill.totalLevel()) return "";
  if (numberAt(skill.upgradeNeedLevel, level - 1) > player.level) return "SkillUtils.text1";
  if (numberAt(skill.needCopper, level - 1) > player.moneyInfo.copper) return "";
  if (!hasBooks(skill, level)) return "SkillUtils.text2";
  return {};
}
}  // namespace

bool checkCanUpgrade(const SkillTemplateInfo& skill, bool showTip) {
  int level = levelOf(skill.templateId) + 1;
  if (!skill.isCommon() && skill.needCareer != CareerType::getCareer(selfInfo().career)) return false;
  if (auto key = obstacle(skill, level)) {
    if (showTip && **key) notice().tip(texts(*key));
    return false;
  }
  size_t index = static_cast<size_t>(level) - 1;
  return index >= skill.needSkill.size() ||
         std::ranges::all_of(skill.needSkill[index], [](auto& need) { return levelOf(need.skillId) >= std::max(1, need.level); });
}

bool skillUpgradeCheck() {
  int career = selfInfo().career;
  if (career == 0) return false;
  auto canRaise = [](auto* skill) {
    int level = levelOf(skill->templateId);
    return level > 0 && !obstacle(*skill, level + 1);
  };
  return std::ranges::any_of(allTemplates::skillTemplateList->getCareerSkill(CareerType::getCareer(career)), canRaise) ||
         (career > 10 && std::ranges::any_of(allTemplates::skillTemplateList->getCommonSkills(), canRaise));
}

void levelUpCheck() {
  auto& player = selfInfo();
  if (player.career == 0) return;
  for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(CareerType::getCareer(player.career)))
    if (levelOf(skill->templateId) == 0 && numberAt(skill->upgradeNeedLevel, 0) <= player.level)
      return models::skillList->learn(skill->templateId);
}
}  // namespace SkillUtils
