#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A layer of the spirit vein, also called a ring. It has eight points, which the player lights one after the other.
struct LingMaiTemplateInfo {
  int id = 0;                            // number of the layer, counted from 1
  std::vector<PropertyInfo> props;       // one for each point
  std::vector<PropertyInfo> stageProps;  // only in every 25th layer, which ends a stage: the bonus of this stage
  int level = 0;                         // required player level
  int luckyNum = 0;                      // luck points at which the next point is certain to light up

  void fields(auto& io) {
    io.int16(id);
    column::properties(io, props);
    column::properties(io, stageProps);
    io.int16(level).int16(luckyNum);
  }
};

class LingMaiTemplateList : public TemplateList<LingMaiTemplateInfo, &LingMaiTemplateInfo::id> {
 public:
  static constexpr int POINTS = 8, LAYERS_PER_STAGE = 25, POINTS_PER_STAGE = POINTS * LAYERS_PER_STAGE;
  int maxLevel() const { return static_cast<int>(getTemplates().size()); }
  int maxPoints() const { return maxLevel() * POINTS; }

  // In these functions, `level` is the number of points that are lit.
  const LingMaiTemplateInfo* nextLayer(int level) const { return getTemplate(level / POINTS + 1); }  // nullptr if all are lit
  std::vector<PropertyInfo> pointValues(int level) const;                                            // what each of the eight points adds
  double getFight(int level) const;
  static std::string getNameByLevel(int level);
  static std::string getStageByLevel(int level);
};

namespace allTemplates {
extern Table<LingMaiTemplateList> lingmaiTemplateList;
}
