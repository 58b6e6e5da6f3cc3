#include "data/static/activities/event_gift_template.h"

#include "data/static/table/define_table.h"

Table<CombinedActiveTemplateList> allTemplates::combinedActiveTemplateList{108, "combinedActive"};
Table<CrossRechargeGiftTemplateList> allTemplates::crossRechargeGiftTemplateList{102, "crossRechargeGift"};

template <class Row>
static std::vector<const Row*> giftsWith(const std::deque<Row>& rows, int Row::* column, int value) {
  std::vector<const Row*> found;
  for (auto& row : rows)
    if (row.*column == value) found.push_back(&row);
  return found;
}

std::vector<const CombinedActiveTemplateInfo*> CombinedActiveTemplateList::getList(int type) const {
  return giftsWith(getTemplates(), &CombinedActiveTemplateInfo::type, type);
}

std::set<int> CombinedActiveTemplateList::getTypeList() const {
  std::set<int> types;
  for (auto& row : getTemplates()) types.insert(row.type);
  return types;
}

std::vector<const CrossRechargeGiftTemplateInfo*> CrossRechargeGiftTemplateList::getList(int ranking) const {
  return giftsWith(getTemplates(), &CrossRechargeGiftTemplateInfo::id, ranking);
}
