/*
 * Picks the festival rows that apply at a given time or to a distribution channel. Callers pass in
 * the time, so nothing here reads a clock. The group buy and the goods tables look slightly ahead
 * of that time, while the flash sale uses it as it is. The shop and the card game share one list
 * class and differ just in their table.
 */
#include "data/static/activities/festival_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"

Table<DoubleElevenViewOneTemplateList> allTemplates::doubleElevenViewOneTemplateList{118, "flashSale"};
Table<DoubleElevenViewTwoTemplateList> allTemplates::doubleElevenViewTwoTemplateList{120, "groupBuy"};
Table<DoubleElevenGoodsTemplateList> allTemplates::doubleElevenViewThreeTemplateList{119, "festivalShop"};
Table<DoubleElevenGoodsTemplateList> allTemplates::doubleElevenFourTemplateList{131, "cardFlip"};
Table<DoubleElevenSixTemplateList> allTemplates::doubleElevenSixTemplateList{130, "rechargeTier"};

constexpr int PERIOD_LEAD_SECONDS = 2;  // by which a period begins early, so that a countdown that ends a little early finds the new period

int DoubleElevenViewOneTemplateList::getCurIndex(ServerTime now) const {
  // A slot's number is its place in this order, not its row id. getTemplateById must sort by the
  // same field, or the numbers would point to other slots.
  auto slots = rowsSortedBy(&DoubleElevenViewOneTemplateInfo::beginTime);
  // Just the end is tested, so before the first slot or in a gap the upcoming slot is returned.
  for (auto [slotNumber, slot] : numbered(slots))
    if (slot->endTime > now) return slotNumber;
  return static_cast<int>(slots.size());
}

const DoubleElevenViewOneTemplateInfo* DoubleElevenViewOneTemplateList::getTemplateById(int slotNumber) const {
  return entryAt(rowsSortedBy(&DoubleElevenViewOneTemplateInfo::beginTime), slotNumber - 1);
}

DoubleElevenViewTwoTemplateInfo::Offer DoubleElevenViewTwoTemplateInfo::offer(int number) const {
  // The four lists run in parallel: offer 2 reads index 1 in each of them.
  auto& goods = entryAt(itemList, number - 1);
  auto amountIn = [number](auto& list) { return entryAt(list, number - 1).amount; };
  return {goods.goodsTemplateId, goods.count, amountIn(limitList), amountIn(oldPriceList), amountIn(newPriceList)};
}

DoubleElevenViewTwoTemplateList::Periods DoubleElevenViewTwoTemplateList::getTempInfo(ServerTime now) const {
  auto periods = rowsSortedBy(&DoubleElevenViewTwoTemplateInfo::beginTime);
  now = now + PERIOD_LEAD_SECONDS;
  // A period lasts until the next one begins; endTime plays no part. With begins at 100 and 200,
  // the second is current from 198 on. Writing size() - 1 instead would wrap around for an empty
  // list.
  for (size_t i = 0; i + 1 < periods.size(); ++i)
    if (periods[i]->beginTime <= now && now < periods[i + 1]->beginTime) return {periods[i], periods[i + 1]};
  return {periods.empty() ? nullptr : periods.back()};
}

const DoubleElevenGoodsTemplateInfo* DoubleElevenGoodsTemplateList::getCurTemplate(ServerTime now) const {
  now = now + PERIOD_LEAD_SECONDS;
  // Both limits are exclusive: a row from 100 to 200 is current from 99 to 197 because of the
  // lead. If rows overlap, the first in the table wins.
  for (auto& row : getTemplates())
    if (row.beginTime < now && now < row.endTime) return &row;
  return nullptr;
}

std::vector<const DoubleElevenSixTemplateInfo*> DoubleElevenSixTemplateList::getTemplateList(int64_t agentId) const {
  auto tiers = rowsWith(agentId, &DoubleElevenSixTemplateInfo::sdkId);
  // The test for 0 ends the recursion when the table has no general rows either.
  if (tiers.empty() && agentId != 0) return getTemplateList(0);
  return tiers;
}
