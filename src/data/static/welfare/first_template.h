#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A step on one of the four tracks of rewards for buying gold.
struct FirstTemplateInfo {
  int templateId = 0;  // number of the step, counted from 1
  int type = 0;        // number of the track, 1 to 4
  int amount = 0;      // gold that the player must buy after beginning this step
  std::vector<CareerReward> item_list;
  std::string name, icon;

  void fields(auto& io) {
    io.int32(templateId).byte(type).int32(amount);
    column::rewards(io, item_list);
    io.text(name).text(icon);
  }
};

class FirstTemplateList : public TemplateGrid<FirstTemplateInfo, &FirstTemplateInfo::templateId, &FirstTemplateInfo::type> {
 public:
  static constexpr int LAST_STEP = 31, TRACKS = 4;
  const FirstTemplateInfo* getByIdAndTypeTemplate(int id, int type) const {
    return type >= 1 && type <= TRACKS ? getTemplate(std::min(id, LAST_STEP), type) : nullptr;
  }
};

namespace allTemplates {
extern Table<FirstTemplateList> firstTemplateList;
}
