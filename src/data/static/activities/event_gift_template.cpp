/*
 * Selects the gift rows for a page of the merger events or for a ranking, and lists the pages that
 * have gifts.
 */
#include "data/static/activities/event_gift_template.h"

#include "data/static/table/define_table.h"

Table<CombinedActiveTemplateList> allTemplates::combinedActiveTemplateList{108, "combinedActive"};
Table<CrossRechargeGiftTemplateList> allTemplates::crossRechargeGiftTemplateList{102, "crossRechargeGift"};

std::vector<const CombinedActiveTemplateInfo*> CombinedActiveTemplateList::getList(int type) const {
  return rowsWith(type, &CombinedActiveTemplateInfo::type);
}

std::set<int> CombinedActiveTemplateList::getTypeList() const {
  std::set<int> types;
  // A type has a row for each condition, so the set removes the repeats.
  for (auto& row : getTemplates()) types.insert(row.type);
  return types;
}

std::vector<const CrossRechargeGiftTemplateInfo*> CrossRechargeGiftTemplateList::getList(CrossRank::Type ranking) const {
  // Here id names the ranking, so several rows share it, one for each range of ranks.
  return rowsWith(ranking, &CrossRechargeGiftTemplateInfo::id);
}
