// The gifts of days, levels and ranks, and those of a new server.
#pragma once
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct DayAwardTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int day = 0;                                  // of those on which the player has logged in
  std::vector<std::vector<int64_t>> awardList;  // {goods id, count, strength level, stage}
  void fields(auto& io) { column::numberLists(io.byte(day), awardList); }
};
class DayAwardTemplateList : public TemplateList<DayAwardTemplateInfo, &DayAwardTemplateInfo::day> {};

struct MonthAwardTemplateInfo {
  int day = 0;                     // the signing of the month that earns it
  std::vector<int64_t> awardList;  // goods id, count, strength level, stage
  int vipDouble = 0;               // the VIP level from which it is doubled; 0 = never
  void fields(auto& io) {
    column::numbers(io.byte(day), awardList, ',');
    io.byte(vipDouble);
  }
};
class MonthAwardTemplateList : public TemplateList<MonthAwardTemplateInfo, &MonthAwardTemplateInfo::day> {};

struct WelfareLevelTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int level = 0;
  std::vector<std::vector<int64_t>> item_list;  // {goods id, count, career or 0, strength level, stage}
  void fields(auto& io) { column::numberLists(io.int16(level), item_list); }
};
class WelfareLevelTemplateList : public TemplateList<WelfareLevelTemplateInfo, &WelfareLevelTemplateInfo::level> {};

struct WelfareRankAwardTemplateInfo {
  int id = 0;  // the kind of the leaderboard
  std::string title;
  std::vector<std::vector<int64_t>> awardList;  // {goods id, count} for each place
  void fields(auto& io) { column::numberLists(io.int16(id).text(title), awardList); }
};
class WelfareRankAwardTemplateList : public TemplateList<WelfareRankAwardTemplateInfo, &WelfareRankAwardTemplateInfo::id> {};

struct NewServerGiftTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::replaces;
  enum Look : int { pet = 1, mount, wing };
  int templateId = 0;
  int fightCount = 0;
  std::vector<std::vector<int64_t>> award_list;  // {goods id, count}
  int appearances_count = 0;
  int huaxingType = 0, huaxingId = 0;  // the figure beside it
  std::vector<int64_t> point;          // where that stands
  int payTemplateId = 0;
  int yuanbao = 0;  // to be recharged
  void fields(auto& io) {
    column::numberLists(io.int32(templateId).int32(fightCount), award_list);
    column::numbers(io.byte(appearances_count).byte(huaxingType).int32(huaxingId), point, ',');
    io.int32(payTemplateId).int16(yuanbao);
  }
};
class NewServerGiftTemplateList : public TemplateList<NewServerGiftTemplateInfo, &NewServerGiftTemplateInfo::templateId> {
 public:
  static constexpr int DAYS = 7;                                          // for which they are offered
  std::vector<const NewServerGiftTemplateInfo*> getTemplateList() const;  // by id; messages name a pack by its place here, from 1
};

// What an offer of experience costs: each tenth of the next level has its price.
int64_t experiencePrice(int64_t offer, int64_t nextLevelExp, bool doubled);
int64_t experienceTenths(int64_t offer, int64_t nextLevelExp);

namespace allTemplates {
extern Table<DayAwardTemplateList> dayAwardTemplateList;
extern Table<MonthAwardTemplateList> monthAwardTemplateList;
extern Table<WelfareLevelTemplateList> welfareLevelTemplateList;
extern Table<WelfareRankAwardTemplateList> welfareRankAwardTemplateList;
extern Table<NewServerGiftTemplateList> newServerGiftTemplateList;
}  // namespace allTemplates
