#pragma once
// What the shopping festival offers, and when.
#include <vector>

#include "core/server_time.h"
#include "data/static/table/columns.h"
#include "data/static/table/table.h"
#include "data/static/table/template_list.h"
#include "engine/base/divide.h"

constexpr int FESTIVAL_DAYS = 7;

// A time slot of the flash sale.
struct DoubleElevenViewOneTemplateInfo {
  int id = 0;
  std::vector<Reward> award;  // only the first entry is on sale
  int count = 0;              // number in stock
  int price = 0, discount = 0;
  ServerTime beginTime{}, endTime{};
  int displayTime = 0;  // unused
  void fields(auto& io) {
    io.byte(id);
    column::rewards(io, award);
    io.int16(count).int32(price).byte(discount).int32(beginTime).int32(endTime).int16(displayTime);
  }
};

// Slots are numbered in order of time, from 1.
class DoubleElevenViewOneTemplateList : public TemplateList<DoubleElevenViewOneTemplateInfo, &DoubleElevenViewOneTemplateInfo::id> {
 public:
  int getCurIndex(ServerTime now) const;  // number of the first slot that has not ended, otherwise of the final one; 0 = no slots
  const DoubleElevenViewOneTemplateInfo* getTemplateById(int slotNumber) const;
};

// A period of the group buy.
struct DoubleElevenViewTwoTemplateInfo {
  static constexpr int GOODS = 3;
  int id = 0;
  struct Amount {
    int amount = 0;
  };
  // One entry for each offer.
  std::vector<GoodsEntry> itemList;
  std::vector<Amount> limitList;  // number of buyers that the offer needs
  std::vector<Amount> oldPriceList, newPriceList;
  ServerTime beginTime{}, endTime{};
  void fields(auto& io) {
    io.byte(id);
    column::goodsCounts(io, itemList);
    for (auto* list : {&limitList, &oldPriceList, &newPriceList}) column::entries(io, *list, &Amount::amount);
    io.int32(beginTime).int32(endTime);
  }

  struct Offer {
    int templateId, count, threshold, oldPrice, price;
  };
  Offer offer(int number) const;  // `number` is counted from 1; values that the row lacks are 0
};

class DoubleElevenViewTwoTemplateList : public TemplateList<DoubleElevenViewTwoTemplateInfo, &DoubleElevenViewTwoTemplateInfo::id> {
 public:
  struct Periods {
    const DoubleElevenViewTwoTemplateInfo *current = nullptr, *next = nullptr;
  };
  Periods getTempInfo(ServerTime now) const;  // before the first period, the final one counts as current
};

// Goods for a period of time, in the festival shop or in the card game.
struct DoubleElevenGoodsTemplateInfo {
  struct Offer {
    int templateId = 0, count = 0, price = 0, discount = 0;  // the card game has no price and no discount
  };
  int id = 0;
  std::vector<Offer> itemList;
  ServerTime beginTime{}, endTime{};
  void fields(auto& io) {
    io.int32(id);
    column::entries(io, itemList, &Offer::templateId, &Offer::count, &Offer::price, &Offer::discount);
    io.int32(beginTime).int32(endTime);
  }
};

class DoubleElevenGoodsTemplateList : public TemplateList<DoubleElevenGoodsTemplateInfo, &DoubleElevenGoodsTemplateInfo::id> {
 public:
  const DoubleElevenGoodsTemplateInfo* getCurTemplate(ServerTime now) const;  // nullptr if no row is current
};

// A tier of the rewards for buying gold.
struct DoubleElevenSixTemplateInfo {
  static constexpr int DAYS = 3;  // number of days on which gold is paid back
  int id = 0, condition = 0, payId = 0, goldCount = 0;
  std::vector<Reward> firstDayAward;
  int sdkId = 0;  // distribution channel that the row is for; 0 = all channels without rows of their own
  void fields(auto& io) {
    io.byte(id).int32(condition).int32(payId).int32(goldCount);
    column::rewards(io, firstDayAward);
    io.int16(sdkId);
  }
  int64_t wholeReturn() const { return int64_t{goldCount} * DAYS; }
  int64_t returnPercent() const { return condition > 0 ? divideUp(wholeReturn() * 100, condition) : 0; }
};

class DoubleElevenSixTemplateList : public TemplateList<DoubleElevenSixTemplateInfo, &DoubleElevenSixTemplateInfo::id> {
 public:
  std::vector<const DoubleElevenSixTemplateInfo*> getTemplateList(int64_t agentId) const;
};

namespace allTemplates {
extern Table<DoubleElevenViewOneTemplateList> doubleElevenViewOneTemplateList;
extern Table<DoubleElevenViewTwoTemplateList> doubleElevenViewTwoTemplateList;
extern Table<DoubleElevenGoodsTemplateList> doubleElevenViewThreeTemplateList;
extern Table<DoubleElevenGoodsTemplateList> doubleElevenFourTemplateList;
extern Table<DoubleElevenSixTemplateList> doubleElevenSixTemplateList;
}  // namespace allTemplates
