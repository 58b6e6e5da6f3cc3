#pragma once
// What stands in for players in the arenas, and what the chaos battle and the contest award.

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// The made-up opponents of the places up to `max`.
struct ArenaRankTemplateInfo {
  int max = 0, fight = 0, type = 0, level = 0;
  void fields(auto& io) { io.int16(max).int32(fight).byte(type).int16(level); }
};

class ArenaRankTemplateList : public TemplateGrid<ArenaRankTemplateInfo, &ArenaRankTemplateInfo::type, &ArenaRankTemplateInfo::max> {
 public:
  ArenaRankTemplateInfo getFightByValue(int rank, int type) const;  // all 0 behind the last bracket
};

struct ChaosTemplateInfo {
  enum Type { daily = 1, quarterly = 2 };
  int id = 0, type = 0;
  int duanWei = 0;               // the division of a daily award
  int minRank = 0, maxRank = 0;  // its scores; the places of a quarterly one
  std::vector<std::vector<int64_t>> awardList;
  void fields(auto& io) {
    io.int16(id).byte(type).byte(duanWei).int16(minRank).int16(maxRank);
    column::numberLists(io, awardList);
  }
};

class ChaosTemplateList : public TemplateList<ChaosTemplateInfo, &ChaosTemplateInfo::id> {
 public:
  static constexpr int TOP_DIVISION = 13;
  const ChaosTemplateInfo* getDailyTemplate(int division) const;
  const ChaosTemplateInfo* getQuarterTemplate(int tier) const;  // from 1
  int getCurMaxScoreByDuan(int division) const;                 // both 0 without a row
  int getCurMinScoreByDuan(int division) const;
  static std::string getDuanWei(int division);  // its name
};

struct StarcraftTemplateInfo {
  static constexpr int LAST_STAGE = 7;
  int id = 0, stage = 0;
  int condition1 = 0, condition2 = 0;  // the first and the last place
  std::vector<std::vector<int64_t>> awardList;
  void fields(auto& io) {
    io.int16(id).byte(stage).int16(condition1).int16(condition2);
    column::numberLists(io, awardList);
  }
};

class StarcraftTemplateList : public TemplateList<StarcraftTemplateInfo, &StarcraftTemplateInfo::id> {
 public:
  const StarcraftTemplateInfo* getTemplateByCondition(int stage, int first, int last) const;
};

namespace allTemplates {
extern Table<ArenaRankTemplateList> arenaRankTemplateList;
extern Table<ChaosTemplateList> chaosTemplateList;
extern Table<StarcraftTemplateList> starcraftTemplateList;
}  // namespace allTemplates
