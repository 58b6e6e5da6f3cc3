#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// The attribute that a spirit stone adds to the child companion's equipment.
struct ChildLingshiUpdateTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int id = 0;
  int stage = 0, level = 0, type = 0;
  std::vector<PropertyInfo> atrrList;  // only the first attribute counts

  void fields(auto& io) {
    io.int16(id).int16(stage).int16(level).int16(type);
    column::properties(io, atrrList);
  }
};

class ChildLingshiUpdateTemplateList : public TemplateGrid<ChildLingshiUpdateTemplateInfo, &ChildLingshiUpdateTemplateInfo::stage,
                                                           &ChildLingshiUpdateTemplateInfo::level, &ChildLingshiUpdateTemplateInfo::type> {
};

namespace allTemplates {
extern Table<ChildLingshiUpdateTemplateList> childLingshiUpdateTemplateList;
}
