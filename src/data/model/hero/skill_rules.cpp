/*
 * Judges on the client whether a skill can be learned or raised, using the skill templates and the
 * player's level, copper, books and known skills. findSkillObstacle() makes the full check, and
 * skillUpgradeCheck() applies it to learned skills. levelUpCheck() compares only levels before it
 * sends a request.
 */
#include "data/model/hero/skill_rules.h"

#include <algorithm>

#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/static/hero/skill_template.h"

namespace SkillUtils {
namespace {

int levelOf(int skillId) {
  auto skill = models::skillList->getSkillByGroupId(skillId);
  return skill ? skill->level : 0;
}

bool hasBooks(const SkillTemplateInfo& skill, int level) {
  auto books = skill.booksForLevel(level);
  return models::goodsInfoList->getGoodsCount(books.goodsTemplateId) >= books.count;
}
}  // namespace

// Returns the first obstacle found, so the order of the checks decides which reason is shown.
// `level` is the level wanted next, while the tables count from 0: a skill at level 3 wants level
// 4 and reads index 3.
std::string findSkillObstacle(const SkillTemplateInfo& skill) {
  auto& player = selfInfo();
  int level = levelOf(skill.templateId) + 1;
  if (!skill.isCommon() && skill.needCareer != baseCareer()) return texts(Word::wrongCareer);
  if (level > skill.totalLevel()) return texts(Word::atTopLevel);
  if (int64_t minLevel = numberAt(skill.upgradeNeedLevel, level - 1); minLevel > player.level) return texts("SkillUtils.text1", minLevel);
  if (numberAt(skill.needCopper, level - 1) > player.moneyInfo.copper) return texts(Word::notEnoughCopper);
  if (!hasBooks(skill, level)) return texts("SkillUtils.text2");
  // A needed level of 0 still means that the skill must be learned, hence the minimum of 1.
  for (auto [id, needed] : entryAt(skill.needSkill, level - 1))
    if (auto* required = allTemplates::skillTemplateList->getTemplate(id); levelOf(id) < std::max(1, needed))
      return texts("SkillUtils.text3", required ? required->name : "", std::max(1, needed));
  return "";
}

bool skillUpgradeCheck() {
  if (selfInfo().career == 0) return false;
  auto canRaise = [](auto* skill) { return levelOf(skill->templateId) > 0 && findSkillObstacle(*skill).empty(); };
  return std::ranges::any_of(allTemplates::skillTemplateList->getCareerSkill(baseCareer()), canRaise) ||
         (isAwakened() && std::ranges::any_of(allTemplates::skillTemplateList->getCommonSkills(), canRaise));
}

void levelUpCheck() {
  auto& player = selfInfo();
  if (player.career == 0) return;
  // Returns after one request; further skills wait for the next call.
  for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(baseCareer()))
    if (levelOf(skill->templateId) == 0 && numberAt(skill->upgradeNeedLevel, 0) <= player.level)
      return models::skillList->learn(skill->templateId);
}
}  // namespace SkillUtils
