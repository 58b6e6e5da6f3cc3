#pragma once
#include <array>
#include <string>
#include <vector>

#include "core/career.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A series of items in the collection album. Collecting them gives the player bonuses.
struct TuJianTemplateInfo {
  static constexpr int LOOKS = 6, COSTUME = 8;
  int templateId = 0;
  std::string name;
  struct Look {
    int kind = 0;  // a CompanionKind, or COSTUME
    int id = 0;
  };
  std::vector<Look> item;
  std::vector<PropertyInfo> property1, property2, property3;  // bonuses for 2, 4 and all 6 items
  std::vector<int64_t> fashionIdList;                         // the costume for each career, 1 to 6

  void fields(auto& io) {
    io.int16(templateId).text(name);
    column::entries(io, item, &Look::kind, &Look::id);
    column::properties(io, property1);
    column::properties(io, property2);
    column::properties(io, property3);
    column::numbers(io, fashionIdList, ',');
  }
  std::array<const std::vector<PropertyInfo>*, 3> groups() const { return {&property1, &property2, &property3}; }
  static size_t tierOf(size_t collected) { return collected / 2; }  // how many groups are active
  int64_t costumeIdFor(Career career) const;
  std::vector<PropertyInfo> bonusFor(size_t collected) const;
};

class TuJianTemplateList : public TemplateList<TuJianTemplateInfo, &TuJianTemplateInfo::templateId> {};

namespace allTemplates {
extern Table<TuJianTemplateList> tuJianTemplateList;
}
