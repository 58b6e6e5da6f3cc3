/*
 * Turns the text columns of a skill row into lists and back, and answers questions about a skill.
 * The parse functions and their join counterparts are handed in pairs to the column helpers in
 * fields(), so both must agree on separators and on the order of the numbers. The other methods
 * only read the filled row, mostly by level, with level 1 at index 0. The list class filters the
 * rows for the skill bar and for the common skills.
 */
#include "data/static/hero/skill_template.h"

#include <algorithm>
#include <tuple>

#include "core/texts.h"
#include "core/words.h"
#include "data/static/goods/category_type.h"
#include "data/static/table/define_table.h"

Table<SkillTemplateList> allTemplates::skillTemplateList{36, "skill"};

// Without a "#", find() gives npos and substr() keeps the whole text.
std::vector<GoodsEntry> SkillTemplateInfo::parseWakeUpItem(std::string_view text) {
  return column::parseEntries<GoodsEntry>(text.substr(0, text.find('#')), &GoodsEntry::goodsTemplateId, &GoodsEntry::count);
}

// Adds one entry for each "#" piece, because booksForLevel() takes the position in this list as
// the level.
std::vector<GoodsEntry> SkillTemplateInfo::parseBooks(std::string_view text) {
  std::vector<GoodsEntry> books;
  for (auto& level : splitString(text, "#"))
    books.push_back(column::entryOf<GoodsEntry>(splitStringToInt(level, ","), &GoodsEntry::goodsTemplateId, &GoodsEntry::count));
  return books;
}

// The separator differs by column: "|" between the items of wakeUpItem, "#" between the levels of
// needBooks.
std::string SkillTemplateInfo::joinItems(const std::vector<GoodsEntry>& items, char separator) {
  std::vector<std::string> texts;
  for (auto& item : items) texts.push_back(formatText("%s,%s", item.goodsTemplateId, item.count));
  return column::join(texts, separator);
}

// In "101,3|102,1#101,5", level 1 needs skill 101 at level 3 and skill 102 at level 1, while level
// 2 needs only skill 101 at level 5.
std::vector<std::vector<SkillTemplateInfo::Need>> SkillTemplateInfo::parseNeeds(std::string_view text) {
  std::vector<std::vector<Need>> levels;
  for (auto& level : splitString(text, "#")) levels.push_back(column::parseEntries<Need>(level, &Need::skillId, &Need::level));
  return levels;
}

std::string SkillTemplateInfo::joinNeeds(const std::vector<std::vector<Need>>& levels) {
  std::vector<std::string> texts;
  for (auto& level : levels) texts.push_back(column::joinEntries(level, &Need::skillId, &Need::level));
  return column::join(texts, '#');
}

int64_t SkillTemplateInfo::getCoolDownTime(int level) const {
  bool exists = level >= 1 && level <= totalLevel();
  return numberAt(coldDownTime, exists ? level - 1 : 0);
}

// shakeDelay counts in both maximums, since the shake may be timed from the attack or from the
// hit.
int SkillTemplateInfo::getMaxHitDelay() const { return std::max(hitEffectDelay, shakeDelay); }

int SkillTemplateInfo::getMaxBehitDelay() const {
  return std::max({behitEffectDelay, behitActionDelay, bloodDelay, shakeDelay, hitBackDelay});
}

// The id ranges come first because those skills have fixed texts, whatever their target and
// activity.
std::string SkillTemplateInfo::getDes() const {
  if (templateId >= 9001 && templateId <= 9006) return texts("SkillTemplateInfo.text4");
  if (templateId >= 9007 && templateId <= 9011) return texts("SkillTemplateInfo.text5");
  if (templateId >= 9012 && templateId <= 9015) return texts("SkillTemplateInfo.text6");
  if (templateId == 9016) return texts("SkillTemplateInfo.text7");
  std::string targets = texts(numberAt(affectCount, 0) > 1 ? "SkillTemplateInfo.text1" : "SkillTemplateInfo.text2");
  return targets + (isAttack() && isActive() ? texts(Word::attack) : texts("SkillTemplateInfo.text3"));
}

std::string SkillTemplateInfo::getDes2() const {
  if (templateId >= 9001 && templateId <= 9006) return texts(Word::defence);
  if (templateId >= 9007 && templateId <= 9011) return texts(Word::attack);
  if (templateId >= 9012 && templateId <= 9015) return texts("SkillTemplateInfo.text10");
  if (templateId == 9016) return texts("SkillTemplateInfo.text11");
  if (isDefault()) return texts("SkillItemGrid.text1");
  return texts(numberAt(affectCount, 0) > 1 ? "SkillItemGrid.text2" : "SkillItemGrid.text3");
}

// The pointers lead to the rows of this table, not to copies. Equal places are ordered by
// templateId, which keeps the result the same on each call.
std::vector<const SkillTemplateInfo*> SkillTemplateList::getCareerSkill(BaseCareer career) const {
  std::vector<const SkillTemplateInfo*> skills;
  for (auto& skill : getTemplates())
    if (skill.place >= 1 && skill.place <= 5 && skill.needCareer == career) skills.push_back(&skill);
  std::ranges::sort(skills, {}, [](auto* skill) { return std::tuple(skill->place, skill->templateId); });
  return skills;
}

std::vector<const SkillTemplateInfo*> SkillTemplateList::getCommonSkills() const {
  std::vector<const SkillTemplateInfo*> skills;
  for (auto& skill : getTemplates())
    if (skill.isCommon()) skills.push_back(&skill);
  return skills;
}

// The skills of a career are learned and upgraded with SKILL_BOOK. A common skill is learned with an item, and upgraded with its own book.
GoodsEntry SkillTemplateInfo::booksForLevel(int level) const {
  if (isCommon() && level == 1) return entryAt(wakeUpItem, 0);
  // For a common skill the first entry supplies only the book's id, as level 1 has already
  // returned above; the count comes from the entry of the level. With "100116,1#100116,2", level 2
  // costs two of 100116.
  return {isCommon() ? entryAt(needBooks, 0).goodsTemplateId : CategoryType::SKILL_BOOK, entryAt(needBooks, level - 1).count};
}
