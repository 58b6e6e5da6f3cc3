/*
 * Lists the exchange offers of one group that are open at a given moment. The group is selected
 * first, then one pass drops the offers outside the id range or not open, using the opening time
 * and event switch from globalData.
 */
#include "data/static/goods/exchange_template.h"

#include "core/global_data.h"
#include "data/static/table/define_table.h"

Table<ExchangeTemplateList> allTemplates::exchangeTemplateList{15, "exchange"};

bool ExchangeTemplateInfo::isOpen(ServerTime now, ServerTime openTime, bool eventsAlwaysOpen) const {
  if (limitDateType == inWindow) return eventsAlwaysOpen || (startTime <= now && now <= endTime);
  // With dayCount 3 the offer opens once daysBegunSinceOpening() returns 3, and no end is checked.
  return limitDateType == fromOpenDay && dayCount <= daysBegunSinceOpening(now, openTime);
}

ExchangeTemplateList::Rows ExchangeTemplateList::getListByType(int showType) const {
  return rowsWith(showType, &ExchangeTemplateInfo::showType);
}

ExchangeTemplateList::Rows ExchangeTemplateList::findOpenOffers(int showType, ServerTime now, int firstId, int lastId) const {
  Rows rows = getListByType(showType);
  std::erase_if(rows, [&](auto* row) {
    return row->id < firstId || row->id > lastId || !row->isOpen(now, globalData.openTime, globalData.eventsAlwaysOpen);
  });
  return rows;
}
