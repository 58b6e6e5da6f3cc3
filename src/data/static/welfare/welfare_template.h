// Gifts for login days, for levels and for ranks, and the gifts of a new server.
#pragma once
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "protocol/companion_kind.h"

struct DayAwardTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int day = 0;  // number of days on which the player has logged in
  std::vector<Reward> awardList;
  void fields(auto& io) { column::forgedRewards(io.byte(day), awardList); }
};
class DayAwardTemplateList : public TemplateList<DayAwardTemplateInfo, &DayAwardTemplateInfo::day> {};

struct MonthAwardTemplateInfo {
  int day = 0;        // number of check-ins in the month that earn the award
  Reward awardList;   // a single one, despite its name
  int vipDouble = 0;  // VIP level from which the award is doubled; 0 = never
  void fields(auto& io) {
    column::entry(io.byte(day), awardList, &Reward::templateId, &Reward::count, &Reward::strengthLevel, &Reward::stage);
    io.byte(vipDouble);
  }
};
class MonthAwardTemplateList : public TemplateList<MonthAwardTemplateInfo, &MonthAwardTemplateInfo::day> {};

struct WelfareLevelTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int level = 0;
  std::vector<CareerReward> item_list;
  void fields(auto& io) { column::rewards(io.int16(level), item_list); }
};
class WelfareLevelTemplateList : public TemplateList<WelfareLevelTemplateInfo, &WelfareLevelTemplateInfo::level> {};

struct WelfareRankAwardTemplateInfo {
  static constexpr int RACE_DAYS = 3;  // counted from the opening of the server

  int id = 0;  // the kind of the leaderboard
  std::string title;
  std::vector<Reward> awardList;  // one for each rank
  void fields(auto& io) { column::rewards(io.int16(id).text(title), awardList); }
};
class WelfareRankAwardTemplateList : public TemplateList<WelfareRankAwardTemplateInfo, &WelfareRankAwardTemplateInfo::id> {};

struct NewServerGiftTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::overwrite;
  int templateId = 0;
  int fightCount = 0;
  std::vector<Reward> award_list;
  int appearances_count = 0;
  CompanionKind::Kind huaxingType{};  // companion whose figure is shown beside the gift
  int huaxingId = 0;
  Point point;  // position of this figure; a missing number counts as 0
  int payTemplateId = 0;
  int yuanbao = 0;  // amount of gold that the player must have bought
  void fields(auto& io) {
    column::rewards(io.int32(templateId).int32(fightCount), award_list);
    column::entry(io.byte(appearances_count).byte(huaxingType).int32(huaxingId), point, &Point::x, &Point::y);
    io.int32(payTemplateId).int16(yuanbao);
  }
};
class NewServerGiftTemplateList : public TemplateList<NewServerGiftTemplateInfo, &NewServerGiftTemplateInfo::templateId> {
 public:
  static constexpr int DAYS = 7;  // number of days for which the gifts are offered
  // Sorted by id. Messages name a gift by its position in this list, counted from 1.
  std::vector<const NewServerGiftTemplateInfo*> getTemplateList() const;
};

// The welfare centre sells experience. experiencePrice() returns the price of an offer in gold, which is halved if experience is `doubled`
// today, and experienceTenths() how many tenths of the next level the offer covers.
int64_t experiencePrice(int64_t offer, int64_t nextLevelExp, bool doubled);
int64_t experienceTenths(int64_t offer, int64_t nextLevelExp);

namespace allTemplates {
extern Table<DayAwardTemplateList> dayAwardTemplateList;
extern Table<MonthAwardTemplateList> monthAwardTemplateList;
extern Table<WelfareLevelTemplateList> welfareLevelTemplateList;
extern Table<WelfareRankAwardTemplateList> welfareRankAwardTemplateList;
extern Table<NewServerGiftTemplateList> newServerGiftTemplateList;
}  // namespace allTemplates
