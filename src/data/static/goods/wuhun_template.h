#pragma once
// The martial soul has eight parts, which are upgraded in turn. Each upgrade is one level of the soul. Eight levels make a tier, and ten
// tiers make a stage.
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct WuHunTemplateInfo {
  int wuhunLevel = 0;               // the tier
  std::vector<PropertyInfo> attr1;  // what each part adds after its upgrade in this tier
  std::vector<PropertyInfo> attr2;  // bonus of the stage that this tier completes
  int needLevel = 0, needCopper = 0;
  int luckyNum = 0;  // wish points at which the next upgrade is certain to succeed
  void fields(auto& io) {
    io.int16(wuhunLevel);
    column::properties(io, attr1);
    column::properties(io, attr2);
    io.int16(needLevel).int32(needCopper).int16(luckyNum);
  }
};

class WuHunTemplateList : public TemplateList<WuHunTemplateInfo, &WuHunTemplateInfo::wuhunLevel> {
 public:
  static constexpr int PARTS = 8, TIERS_PER_STAGE = 10;

  // `level` is that of the martial soul; parts count from 1.
  static int getNextPart(int level) { return level % PARTS + 1; }
  static int getPartLevel(int level, int part) { return level / PARTS + (level % PARTS >= part ? 1 : 0); }
  static int getStage(int level) { return level / (PARTS * TIERS_PER_STAGE); }
  // The tier to which the latest upgrade belongs; at level 0, the first tier.
  const WuHunTemplateInfo* getLastTier(int level) const { return getTemplate((level - 1) / PARTS + 1); }
  const WuHunTemplateInfo* getNextTier(int level) const { return getTemplate(level / PARTS + 1); }  // nullptr at the top level
  PropertyInfo getPartProperty(int tier, int part) const;                                           // empty if the table lacks the tier
  std::vector<PropertyInfo> getPropertys(int level) const;  // what all parts and the last completed stage add

  int maxLevel() const { return highestKey(); }  // the highest tier
  int getTopLevel() const { return maxLevel() * PARTS; }
};

namespace allTemplates {
extern Table<WuHunTemplateList> wuhunTemplateList;
}
