#pragma once
// Temporary events of the game's operators, the gifts of the new year event, and the growth plan that players can buy.
#include <climits>
#include <string>
#include <vector>

#include "core/global_data.h"
#include "core/triggers.h"
#include "data/static/activities/activity_period.h"
#include "data/static/table/columns.h"
#include "data/static/table/table.h"
#include "data/static/table/template_list.h"

struct OperateActiveTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  enum Kind : int {
    exchange = 1,
    magpieFestival = 10,
    secondMagpieFestival = 12,
    newYearGifts = 19,
    newYearWishes = 20
  };  // all other kinds use the plain page
  int id = 0;
  Kind type{};
  int maxLeve = 0, minLeve = 0;
  ActivityPeriod period;
  std::vector<CareerReward> itemList;
  std::vector<TriggerInfo> depoly;  // opens the activity
  std::string conditionList;        // the event's rules, as rich text
  std::string name;
  void fields(auto& io) {
    io.byte(id).int16(type).byte(maxLeve).byte(minLeve);
    io.int16(period.begin).int16(period.finish).int32(period.beginData).int32(period.finishData);
    column::rewards(io, itemList);
    io.template list<int32_t>(depoly).text(conditionList).text(name);
  }
  // `period`, or an endless one if all timed events are always open on this server.
  ActivityPeriod periodOnServer(bool eventsAlwaysOpen = globalData.eventsAlwaysOpen) const {
    return eventsAlwaysOpen ? ActivityPeriod{0, ActivityPeriod::ENDLESS, {}, ServerTime{INT_MAX}} : period;
  }
};

// Rows are looked up by kind. If a kind has several rows, only the first one is found.
class OperateActiveTemplateList : public TemplateList<OperateActiveTemplateInfo, &OperateActiveTemplateInfo::type> {
 public:
  bool isCanShow(const ServerCalendar& calendar) const;  // whether any event is running
};

struct NewYearTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  static constexpr int STAGES = 5;
  static constexpr int GIFT_ITEM = 160730, REFRESH_ITEM = 160666, REFRESH_GOLD = 2;
  static constexpr int POOL_SIZE = 10, WISH_COUNT = 3;
  int id = 0, score = 0;
  std::string award_list;  // groups of {template id, count}, such as "1,2|3,4;5,6"
  void fields(auto& io) { column::numberText(io.int16(id).int32(score), award_list, ";|,"); }
  std::vector<Reward> awards() const;  // the first group
};

class NewYearTemplateList : public TemplateList<NewYearTemplateInfo, &NewYearTemplateInfo::id> {
 public:
  const NewYearTemplateInfo* getAwardByIndex(int id) const { return getTemplate(id); }
  const NewYearTemplateInfo* getAwardByPercent(int score) const;
};

struct GrowUpProjectTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int growUpId = 0;
  int condition = 0;  // required player level
  int price = 0;      // of the whole plan, in gold
  std::vector<Reward> itemList;
  void fields(auto& io) {
    io.byte(growUpId).ubyte(condition).int16(price);
    column::rewards(io, itemList);
  }
};

class GrowUpProjectTemplateList : public TemplateList<GrowUpProjectTemplateInfo, &GrowUpProjectTemplateInfo::growUpId> {};

namespace allTemplates {
extern Table<OperateActiveTemplateList> operateActiveTemplateList;
extern Table<NewYearTemplateList> newYearTemplateList;
extern Table<GrowUpProjectTemplateList> growUpProjectTemplateList;
}  // namespace allTemplates
