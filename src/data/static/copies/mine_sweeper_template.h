#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// The rewards of the mine sweeper dungeon for a range of scores on one day of the week.
struct MineSweeperTemplateInfo {
  int day = 0;  // Monday is 1
  int cond1 = 0, cond2 = 0;
  int exp = 0;
  std::vector<Reward> itemList;

  void fields(auto& io) {
    io.byte(day).int32(cond1).int32(cond2).int32(exp);
    column::rewards(io, itemList);
  }
};
class MineSweeperTemplateList
    : public TemplateGrid<MineSweeperTemplateInfo, &MineSweeperTemplateInfo::day, &MineSweeperTemplateInfo::cond1> {
 public:
  std::vector<int> getExpListByScore() const;                            // the same on all days
  std::vector<std::vector<Reward>> getGoodsNumListByDay(int day) const;  // smallest rewards first; never contains an empty list
};

namespace allTemplates {
extern Table<MineSweeperTemplateList> mineSweeperTemplateList;
}
