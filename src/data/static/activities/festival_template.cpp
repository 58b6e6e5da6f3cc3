#include "data/static/activities/festival_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"

Table<DoubleElevenViewOneTemplateList> allTemplates::doubleElevenViewOneTemplateList{118, "flashSale"};
Table<DoubleElevenViewTwoTemplateList> allTemplates::doubleElevenViewTwoTemplateList{120, "groupBuy"};
Table<DoubleElevenGoodsTemplateList> allTemplates::doubleElevenViewThreeTemplateList{119, "festivalShop"};
Table<DoubleElevenGoodsTemplateList> allTemplates::doubleElevenFourTemplateList{131, "cardFlip"};
Table<DoubleElevenSixTemplateList> allTemplates::doubleElevenSixTemplateList{130, "rechargeTier"};

constexpr int PERIOD_LEAD = 2;  // seconds by which a period begins early, so that a countdown that ends a little early finds the new period

template <class Row>
static std::vector<const Row*> byBeginTime(const std::deque<Row>& rows) {
  std::vector<const Row*> sorted;
  for (auto& row : rows) sorted.push_back(&row);
  std::ranges::stable_sort(sorted, {}, &Row::beginTime);
  return sorted;
}

int DoubleElevenViewOneTemplateList::getCurIndex(int64_t now) const {
  int position = 0;
  for (auto* slot : byBeginTime(getTemplates())) {
    ++position;
    if (slot->endTime > now) break;
  }
  return position;
}

const DoubleElevenViewOneTemplateInfo* DoubleElevenViewOneTemplateList::getTemplateById(int position) const {
  auto slots = byBeginTime(getTemplates());
  return position >= 1 && position <= std::ssize(slots) ? slots[static_cast<size_t>(position - 1)] : nullptr;
}

DoubleElevenViewTwoTemplateInfo::Offer DoubleElevenViewTwoTemplateInfo::offer(int number) const {
  auto of = [number](auto& lists, int index) {
    return number >= 1 && number <= std::ssize(lists) ? static_cast<int>(numberAt(lists[static_cast<size_t>(number - 1)], index)) : 0;
  };
  return {of(itemList, 0), of(itemList, 1), of(limitList, 0), of(oldPriceList, 0), of(newPriceList, 0)};
}

DoubleElevenViewTwoTemplateList::Periods DoubleElevenViewTwoTemplateList::getTempInfo(int64_t now) const {
  auto periods = byBeginTime(getTemplates());
  now += PERIOD_LEAD;
  for (size_t i = 0; i + 1 < periods.size(); ++i)
    if (periods[i]->beginTime <= now && now < periods[i + 1]->beginTime) return {periods[i], periods[i + 1]};
  return {periods.empty() ? nullptr : periods.back()};
}

std::vector<DoubleElevenGoodsTemplateInfo::Offer> DoubleElevenGoodsTemplateInfo::offers() const {
  std::vector<Offer> parsed;
  for (auto& entry : itemList) {
    auto number = [&](int index) { return static_cast<int>(numberAt(entry, index)); };
    parsed.push_back({number(0), number(1), number(2), number(3)});
  }
  return parsed;
}

const DoubleElevenGoodsTemplateInfo* DoubleElevenGoodsTemplateList::getCurTemplate(int64_t now) const {
  now += PERIOD_LEAD;
  for (auto& row : getTemplates())
    if (row.beginTime < now && now < row.endTime) return &row;
  return nullptr;
}

std::vector<const DoubleElevenSixTemplateInfo*> DoubleElevenSixTemplateList::getTemplateList(int64_t agentId) const {
  std::vector<const DoubleElevenSixTemplateInfo*> tiers;
  for (auto& row : getTemplates())
    if (row.sdkId == agentId) tiers.push_back(&row);
  return tiers.empty() && agentId != 0 ? getTemplateList(0) : tiers;
}
