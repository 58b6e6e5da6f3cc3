/*
 * Collects rewards of the mine sweeper dungeon from its table, in the form of plain lists.
 */
#include "data/static/copies/mine_sweeper_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"

Table<MineSweeperTemplateList> allTemplates::mineSweeperTemplateList{133, "mineSweeper"};

std::vector<int> MineSweeperTemplateList::getExpListByScore() const {
  std::vector<int> list;
  for (auto& row : getTemplates())
    if (row.day == 1) list.push_back(row.exp);
  return list;
}

std::vector<std::vector<Reward>> MineSweeperTemplateList::getGoodsNumListByDay(int day) const {
  std::vector<std::vector<Reward>> lists;
  // Empty lists must be left out, because the sort reads each list's first reward. Only that
  // reward's count decides the order; equal counts keep the table's order.
  for (auto& row : getTemplates())
    if (row.day == day && !row.itemList.empty()) lists.push_back(row.itemList);
  std::ranges::stable_sort(lists, {}, [](auto& goods) { return goods.front().count; });
  return lists;
}
