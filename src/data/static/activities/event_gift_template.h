#pragma once
// Gifts of the events that follow a merger of servers, and of the rankings across all servers.
#include <set>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "protocol/cross_rank.h"

struct CombinedActiveTemplateInfo {
  int type = 0;  // page that shows the gift, 1 to 5
  int condition = 0;
  std::vector<Reward> awardList;

  void fields(auto& io) {
    io.byte(type).int16(condition);
    column::rewards(io, awardList);
  }
};
class CombinedActiveTemplateList
    : public TemplateGrid<CombinedActiveTemplateInfo, &CombinedActiveTemplateInfo::type, &CombinedActiveTemplateInfo::condition> {
 public:
  std::vector<const CombinedActiveTemplateInfo*> getList(int type) const;
  std::set<int> getTypeList() const;
};

// The gifts for a range of ranks.
struct CrossRechargeGiftTemplateInfo {
  int id = 0;  // a CrossRank::Type
  int minRank = 0, maxRank = 0;
  std::vector<CareerReward> baseAward;
  int conditionEx = 0;  // players with at least this score in the ranking also get exAward
  std::vector<CareerReward> exAward;

  void fields(auto& io) {
    io.byte(id);
    if (id < CrossRank::recharge || id > CrossRank::fireworks) return;
    io.int32(minRank).int32(maxRank);
    column::rewards(io, baseAward);
    io.int32(conditionEx);
    column::rewards(io, exAward);
  }
};
class CrossRechargeGiftTemplateList
    : public TemplateGrid<CrossRechargeGiftTemplateInfo, &CrossRechargeGiftTemplateInfo::id, &CrossRechargeGiftTemplateInfo::minRank> {
 public:
  static constexpr int MAX_RANK = 200, MAX_FLOWER_RANK = 200;  // lower ranks are shown as "200+"
  static constexpr int COUNT = 50;                             // number of rows that the client requests
  std::vector<const CrossRechargeGiftTemplateInfo*> getList(CrossRank::Type ranking) const;
};

namespace allTemplates {
extern Table<CombinedActiveTemplateList> combinedActiveTemplateList;
extern Table<CrossRechargeGiftTemplateList> crossRechargeGiftTemplateList;
}  // namespace allTemplates
