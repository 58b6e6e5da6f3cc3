// The prizes of the wheels of fortune. Days are counted from the server's opening, which is day 1. A period does not include its end.
#pragma once
#include <vector>

#include "core/server_time.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

inline constexpr int WHEEL_CELLS = 8;

struct ZhuanPanTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::overwrite;
  int id = 0;
  int money = 0;                   // price of a spin in gold
  int score = 0;                   // earned by a spin
  int beginTime = 0, endTime = 0;  // server days
  std::vector<Reward> itemList;
  void fields(auto& io) { column::rewards(io.byte(id).ubyte(money).byte(score).int16(beginTime).int16(endTime), itemList); }
};
class ZhuanPanTemplateList : public TemplateList<ZhuanPanTemplateInfo, &ZhuanPanTemplateInfo::id> {
 public:
  const ZhuanPanTemplateInfo* getCurrentTemplate(ServerTime now, ServerTime openTime) const;
};

struct YuanbaoTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::overwrite;
  static constexpr int SLOTS = 10;
  enum Type : int { byDays = 1, byDates = 2 };
  int id = 0;
  Type type{};
  int begin = 0, finish = 0;             // for byDays: first server day, and the day after the last
  ServerTime beginData{}, finishData{};  // for byDates: begin and end
  std::vector<WeightedReward> awardList;
  void fields(auto& io) {
    using R = WeightedReward;
    io.byte(id).byte(type).int16(begin).int16(finish).int32(beginData).int32(finishData);
    column::entries(io, awardList, &R::templateId, &R::count, &R::weight);
  }
};
class YuanbaoTemplateList : public TemplateList<YuanbaoTemplateInfo, &YuanbaoTemplateInfo::id> {
 public:
  const YuanbaoTemplateInfo* getCurrentTemplate(ServerTime now, ServerTime openTime) const;
};

struct WashGoldTemplateInfo {
  int id = 0;  // always 0, because the file has no such column
  std::vector<Reward> itemList;
  void fields(auto& io) { column::rewards(io, itemList); }
};
class WashGoldTemplateList : public TemplateList<WashGoldTemplateInfo, &WashGoldTemplateInfo::id> {
 public:
  // For these items, the count is an amount of gold.
  static bool isGold(int64_t templateId) { return templateId >= 160440 && templateId <= 160443; }
  std::vector<Reward> prizes() const;  // only the first row is used
};

// One draw on the wheel for time spent online. The free draws come first.
struct OnlineRewardsTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::overwrite;
  int id = 0;
  int time = 0;  // seconds online that unlock a free draw
  int fee = 0;
  std::vector<WeightedReward> itemList;
  void fields(auto& io) {
    using R = WeightedReward;
    column::entries(io.byte(id).int32(time).int16(fee), itemList, &R::weight, &R::templateId, &R::count);
  }
  std::vector<WeightedReward> prizes() const;  // as many as the wheel has cells
};
class OnlineRewardsTemplateList : public TemplateList<OnlineRewardsTemplateInfo, &OnlineRewardsTemplateInfo::id> {
 public:
  int maxCount() const { return static_cast<int>(getTemplates().size()); }
  int freeCount() const;
};

namespace allTemplates {
extern Table<ZhuanPanTemplateList> zhuanpanTemplateList;
extern Table<YuanbaoTemplateList> yuanbaoTemplateList;
extern Table<WashGoldTemplateList> washGoldTemplateList;
extern Table<OnlineRewardsTemplateList> onlineRewardsTemplateList;
}  // namespace allTemplates
