#pragma once
// Ways to grow stronger, and how far a player of a level should have come in each.
#include <vector>

#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct FightUpTemplateInfo {
  int cate = 0;                       // 1 to 9; 1 is the fighting pet
  std::vector<int64_t> score;         // where each of the seven grades begins
  std::vector<int64_t> player_level;  // what is recommended, for each thirty levels from 50 on
  std::vector<TriggerInfo> depoly;    // leads to where one raises it
  void fields(auto& io) {
    io.byte(cate);
    column::numbers(io, score, ',');
    column::numbers(io, player_level, ',');
    io.template list<int32_t>(depoly);
  }
};
class FightUpTemplateList : public TemplateList<FightUpTemplateInfo, &FightUpTemplateInfo::cate> {
 public:
  const FightUpTemplateInfo* getInfos(int place) const;  // in the file, from 1; none beyond its end
};

namespace allTemplates {
extern Table<FightUpTemplateList> fightUpTemplateList;
}
