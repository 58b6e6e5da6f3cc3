#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A layer of the spirit vein: eight points to light.
struct LingMaiTemplateInfo {
  int id = 0;                            // from 1
  std::vector<PropertyInfo> props;       // one for each point
  std::vector<PropertyInfo> stageProps;  // every 25th layer ends a stage, which gives these
  int level = 0;                         // that a player needs
  int luckyNum = 0;                      // a full bar of luck

  void fields(auto& io) {
    io.int16(id);
    column::properties(io, props);
    column::properties(io, stageProps);
    io.int16(level).int16(luckyNum);
  }
};

class LingMaiTemplateList : public TemplateList<LingMaiTemplateInfo, &LingMaiTemplateInfo::id> {
 public:
  static constexpr int LAYERS_OF_A_STAGE = 25;
  int maxLevel() const { return static_cast<int>(getTemplates().size()); }
};

namespace allTemplates {
extern Table<LingMaiTemplateList> lingmaiTemplateList;
}
