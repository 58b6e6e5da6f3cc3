#pragma once
// The attributes that a companion in a certain state adds to the player. No screen shows them.
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct XiaofeiTemplateInfo {
  int type = 0, state = 0;
  std::vector<PropertyInfo> propertys;
  void fields(auto& io) {
    io.byte(type).byte(state);
    column::properties(io, propertys);
  }
};
class XiaofeiTemplateList : public TemplateGrid<XiaofeiTemplateInfo, &XiaofeiTemplateInfo::type, &XiaofeiTemplateInfo::state> {};

namespace allTemplates {
extern Table<XiaofeiTemplateList> xiaofeiTemplateList;
}
