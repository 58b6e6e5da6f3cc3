#pragma once
// Opponents that the client makes up for the arenas, and the awards of the battle of three against three (chaos) and of the contest between
// servers (starcraft).

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// The client invents an opponent for each rank that no player holds. This row is for the ranks up to `max`.
struct ArenaRankTemplateInfo {
  int max = 0, fight = 0, type = 0, level = 0;
  void fields(auto& io) { io.int16(max).int32(fight).byte(type).int16(level); }
};

class ArenaRankTemplateList : public TemplateGrid<ArenaRankTemplateInfo, &ArenaRankTemplateInfo::type, &ArenaRankTemplateInfo::max> {
 public:
  ArenaRankTemplateInfo getFightByValue(int rank, int type) const;  // the row for this rank; all values are 0 beyond the last row
};

struct ChaosTemplateInfo {
  enum Type : int { daily = 1, quarterly = 2 };
  int id = 0;
  Type type{};
  int duanWei = 0;               // only for daily awards: the division
  int minRank = 0, maxRank = 0;  // for daily awards, the scores of the division; for quarterly awards, the ranks
  std::vector<Reward> awardList;
  void fields(auto& io) {
    io.int16(id).byte(type).byte(duanWei).int16(minRank).int16(maxRank);
    column::rewards(io, awardList);
  }
};

class ChaosTemplateList : public TemplateList<ChaosTemplateInfo, &ChaosTemplateInfo::id> {
 public:
  static constexpr int MAX_DIVISION = 13;
  const ChaosTemplateInfo* getDailyTemplate(int division) const;
  const ChaosTemplateInfo* getQuarterTemplate(int tier) const;  // `tier` counts from 1
  int getCurMinScoreByDuan(int division) const;                 // 0 for an unknown division
  int getCurMaxScoreByDuan(int division) const;                 // 0 for an unknown division
  static std::string getDuanWei(int division);                  // name of the division
};

struct StarcraftTemplateInfo {
  static constexpr int LAST_STAGE = 7;
  int id = 0, stage = 0;
  int condition1 = 0, condition2 = 0;  // first and last rank that get the award
  std::vector<Reward> awardList;
  void fields(auto& io) {
    io.int16(id).byte(stage).int16(condition1).int16(condition2);
    column::rewards(io, awardList);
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
