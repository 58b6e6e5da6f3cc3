#pragma once
#include <vector>

#include "core/server_time.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct GoodsTemplateInfo;

// An offer to exchange items for other items.
struct ExchangeTemplateInfo {
  enum DateType : int { inWindow = 0, fromOpenDay = 1 };

  int id = 0;        // 0 to 199 are regular offers, 200 to 299 belong to events
  int showType = 0;  // the group in which it is listed
  int materialType = 0;
  std::vector<GoodsEntry> materialIds, productIds, specialIds;
  ServerTime startTime{}, endTime{};  // for `inWindow`: first and last second
  int limitType = 0;
  DateType limitDateType = inWindow;
  int limitCount = 0;
  int dayCount = 0;  // for `fromOpenDay`: first day, counted from the server's opening

  void fields(auto& io) {
    io.int32(id).byte(showType).byte(materialType);
    column::goods(io, materialIds);
    column::goods(io, productIds);
    column::goods(io, specialIds);
    io.int32(startTime).int32(endTime).byte(limitType).byte(limitDateType).byte(limitCount).byte(dayCount);
  }
  // `openTime` is when the server was opened. The window of an offer does not matter if all timed events
  // of the server are always open.
  bool isOpen(ServerTime now, ServerTime openTime, bool eventsAlwaysOpen) const;
};

class ExchangeTemplateList : public TemplateList<ExchangeTemplateInfo, &ExchangeTemplateInfo::id> {
 public:
  using Rows = std::vector<const ExchangeTemplateInfo*>;  // in the order of the file
  Rows getListByType(int showType) const;
  Rows getCanExchangeTemp(int showType, ServerTime now) const { return findOpenOffers(showType, now, 0, 199); }
  Rows getOperateActiveLise(int showType, ServerTime now) const { return findOpenOffers(showType, now, 200, 299); }

 private:
  Rows findOpenOffers(int showType, ServerTime now, int firstId, int lastId) const;
};

namespace allTemplates {
extern Table<ExchangeTemplateList> exchangeTemplateList;
}
