#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// An item that can be opened after some time.
struct BoxTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int id = 0;                    // template id of the box
  std::vector<int64_t> time;     // waiting times in seconds; the windows show only the first
  std::vector<Reward> itemList;  // possible contents

  void fields(auto& io) {
    io.int32(id);
    column::numbers(io, time, ',');
    column::rewards(io, itemList);
  }
};
class BoxTemplateList : public TemplateList<BoxTemplateInfo, &BoxTemplateInfo::id> {};

namespace allTemplates {
extern Table<BoxTemplateList> boxTemplateList;
}
