#pragma once
// The paid steps of a hero's awakening, which leads to the second form of the career. They are counted from 1.

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct WakeUpTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;

  int templateId = 0, needLevel = 0;
  std::string name;
  std::vector<GoodsEntry> item;  // price of the step; the client checks only the first entry

  void fields(auto& io) {
    io.byte(templateId).int16(needLevel).text(name);
    column::goodsCounts(io, item);
  }
};
class WakeUpTemplateList : public TemplateList<WakeUpTemplateInfo, &WakeUpTemplateInfo::templateId> {};

namespace allTemplates {
extern Table<WakeUpTemplateList> wakeUpTemplateList;
}
