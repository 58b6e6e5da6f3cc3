#pragma once
// What the hero's combat power comes from, such as equipment and gems, and how much of it is recommended at each level.
#include <vector>

#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct FightUpTemplateInfo {
  int cate = 0;                       // 1 to 7 = the companions by kind, 8 = equipment, 9 = gems
  std::vector<int64_t> score;         // combat power at which each of the seven grades begins
  std::vector<int64_t> player_level;  // recommended combat power, one entry for every thirty levels from 50 on
  std::vector<TriggerInfo> depoly;    // leads to where the player can raise this combat power
  void fields(auto& io) {
    io.byte(cate);
    column::numbers(io, score, ',');
    column::numbers(io, player_level, ',');
    io.template list<int32_t>(depoly);
  }
};
class FightUpTemplateList : public TemplateList<FightUpTemplateInfo, &FightUpTemplateInfo::cate> {
 public:
  const FightUpTemplateInfo* getInfos(int rowNumber) const;  // by position in the file, counted from 1; nullptr beyond its end
};

namespace allTemplates {
extern Table<FightUpTemplateList> fightUpTemplateList;
}
