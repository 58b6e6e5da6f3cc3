#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A box that opens after a time.
struct BoxTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int id = 0;                                  // of the item
  std::vector<int64_t> time;                   // seconds; the first is shown
  std::vector<std::vector<int64_t>> itemList;  // {goods id, count}: what it may hold

  void fields(auto& io) {
    io.int32(id);
    column::numbers(io, time, ',');
    column::numberLists(io, itemList);
  }
};
class BoxTemplateList : public TemplateList<BoxTemplateInfo, &BoxTemplateInfo::id> {};

namespace allTemplates {
extern Table<BoxTemplateList> boxTemplateList;
}
