/*
 * Defines the tables of login, level, rank and new-server gifts, and prices the experience on
 * sale. The price starts from the tenths of a level that an offer covers.
 */
#include "data/static/welfare/welfare_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"
#include "engine/base/divide.h"

Table<DayAwardTemplateList> allTemplates::dayAwardTemplateList{59, "dayAward"};
Table<MonthAwardTemplateList> allTemplates::monthAwardTemplateList{60, "monthAward"};
Table<WelfareLevelTemplateList> allTemplates::welfareLevelTemplateList{77, "welfareLevel"};
Table<WelfareRankAwardTemplateList> allTemplates::welfareRankAwardTemplateList{99, "welfareRankAward"};
Table<NewServerGiftTemplateList> allTemplates::newServerGiftTemplateList{122, "newServerGift"};

namespace {
constexpr int64_t EXP_PER_GOLD = 50000, MAX_GOLD_PER_TENTH = 100;
constexpr int64_t LARGEST_OFFER = int64_t{1} << 44;  // small enough that no calculation below overflows
}  // namespace

std::vector<const NewServerGiftTemplateInfo*> NewServerGiftTemplateList::getTemplateList() const {
  return rowsSortedBy(&NewServerGiftTemplateInfo::templateId);
}

int64_t experienceTenths(int64_t offer, int64_t nextLevelExp) {
  // The result can exceed 10 if the offer covers more than one level.
  return std::clamp<int64_t>(offer, 0, LARGEST_OFFER) * 10 / std::max<int64_t>(nextLevelExp, 1);
}

int64_t experiencePrice(int64_t offer, int64_t nextLevelExp, bool doubled) {
  offer = std::clamp<int64_t>(offer, 0, LARGEST_OFFER);
  int64_t share = doubled ? 2 : 1;
  // At least 1, since expOfOneGold is a divisor below.
  int64_t tenths = std::max<int64_t>(1, experienceTenths(offer, nextLevelExp) / share);
  int64_t expOfOneGold = EXP_PER_GOLD * tenths * share;
  // For 1000000 of 2000000 experience, 5 tenths cost 4 gold each, so 20; doubled, 2 tenths cost 5
  // each, so 10.
  return tenths * std::min(MAX_GOLD_PER_TENTH, divideUp(offer, expOfOneGold));
}
