#pragma once
// The martial soul has eight parts, which are raised in turn: one level for each. Eight levels make a tier, ten tiers a stage.
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct WuHunTemplateInfo {
  int wuhunLevel = 0;               // the tier
  std::vector<PropertyInfo> attr1;  // of each part, once it was raised in this tier
  std::vector<PropertyInfo> attr2;  // of the stage that this tier completes
  int needLevel = 0, needCopper = 0;
  int luckyNum = 0;  // where the wish is full
  void fields(auto& io) {
    io.int16(wuhunLevel);
    column::properties(io, attr1);
    column::properties(io, attr2);
    io.int16(needLevel).int32(needCopper).int16(luckyNum);
  }
};

class WuHunTemplateList : public TemplateList<WuHunTemplateInfo, &WuHunTemplateInfo::wuhunLevel> {
 public:
  static constexpr int PARTS = 8, TIERS_OF_STAGE = 10;

  // `level` is that of the martial soul; parts count from 1.
  static int getNextPart(int level) { return level % PARTS + 1; }
  static int getPartLevel(int level, int part) { return level / PARTS + (level % PARTS >= part ? 1 : 0); }
  static int getStage(int level) { return level / (PARTS * TIERS_OF_STAGE); }
  const WuHunTemplateInfo* getLastTier(int level) const { return getTemplate((level - 1) / PARTS + 1); }  // at level 0 the first
  const WuHunTemplateInfo* getNextTier(int level) const { return getTemplate(level / PARTS + 1); }        // none at the top
  PropertyInfo getPartProperty(int tier, int part) const;   // nothing in a tier that the table lacks
  std::vector<PropertyInfo> getPropertys(int level) const;  // of all parts and of the stage

  int maxLevel() const;  // the highest tier
  int getTopLevel() const { return maxLevel() * PARTS; }
};

namespace allTemplates {
extern Table<WuHunTemplateList> wuhunTemplateList;
}
