#include "data/static/goods/exchange_template.h"

#include "core/global_data.h"
#include "data/model/server_clock.h"
#include "data/static/table/define_table.h"

Table<ExchangeTemplateList> allTemplates::exchangeTemplateList{15, "exchange"};

bool ExchangeTemplateInfo::isOpen(int64_t now, int64_t openTime, bool eventsAlwaysOpen) const {
  if (limitDateType == inWindow) return eventsAlwaysOpen || (startTime <= now && now <= endTime);
  return limitDateType == fromOpenDay && dayCount <= openServerDay(now, openTime);
}

ExchangeTemplateList::Rows ExchangeTemplateList::getListByType(int showType) const {
  return rowsWith(showType, &ExchangeTemplateInfo::showType);
}

ExchangeTemplateList::Rows ExchangeTemplateList::findOpenOffers(int showType, int firstId, int lastId) const {
  int64_t now = serverSeconds();
  Rows rows = getListByType(showType);
  std::erase_if(rows, [&](auto* row) {
    return row->id < firstId || row->id > lastId || !row->isOpen(now, globalData.openTime, globalData.eventsAlwaysOpen);
  });
  return rows;
}
