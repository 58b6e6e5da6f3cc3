#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// The wing's runes. The main rune has a row for each level, a side rune has a row for every ten levels.
struct WingRuneTemplateInfo {
  static constexpr int MAIN = 0, SIDE_RUNES = 7, LEVELS_PER_ROW = 10, MAX_LEVEL = 100;

  int level = 0;
  int type = 0;  // MAIN, or the number of a side rune, 1 to 7
  std::vector<PropertyInfo> attrsList1;
  std::vector<PropertyInfo> attrsList2;      // only for the main rune: set bonus once all side runes have reached 10 times `level`
  GoodsEntry itemList;                       // material for upgrades
  std::vector<PropertyInfo> per_attrsList1;  // only for side runes: what each level within the row adds
  int per_itemCount = 0;

  void fields(auto& io) {
    io.int16(level).byte(type);
    column::properties(io, attrsList1);
    column::properties(io, attrsList2);
    column::entry(io, itemList, &GoodsEntry::goodsTemplateId, &GoodsEntry::count);
    column::properties(io, per_attrsList1);
    io.byte(per_itemCount);
  }
};
class WingRuneTemplateList : public TemplateGrid<WingRuneTemplateInfo, &WingRuneTemplateInfo::type, &WingRuneTemplateInfo::level> {};

namespace allTemplates {
extern Table<WingRuneTemplateList> wingRuneTemplateList;
}
