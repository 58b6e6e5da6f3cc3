/*
 * Keeps the level of each magic treasure by id and adds the levels up.
 */
#include "data/model/goods/fabao_info.h"

#include <algorithm>

#include "core/events/goods.h"
#include "data/static/goods/fabao_template.h"
#include "protocol/treasures.h"

Model<FabaoInfo> models::fabaoInfo;

void FabaoInfo::initData(const FabaoList& list) {
  // Negative levels are stored as 0, the same as not activated.
  for (auto& treasure : list.treasures) levels_[treasure.id] = std::max(treasure.level, 0);
  dispatch(GlobalEventType::playerInfo_fabaoInfo);
}

int FabaoInfo::getLevel(int id) const { return valueAt(levels_, id); }

int FabaoInfo::totalLevels() const {
  int64_t levels = 0;
  for (auto& treasure : allTemplates::fabaoTemplateList->getTemplates()) levels += getLevel(treasure.id);
  // Adding in 64 bits and capping the result keeps a huge total from overflowing into a negative
  // number.
  return static_cast<int>(std::min<int64_t>(levels, INT32_MAX));
}
