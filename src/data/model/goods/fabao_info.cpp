#include "data/model/goods/fabao_info.h"

#include <algorithm>

#include "core/events/goods.h"
#include "protocol/treasures.h"

Model<FabaoInfo> models::fabaoInfo;

void FabaoInfo::initData(const FabaoList& list) {
  for (auto& treasure : list.treasures) levels_[treasure.id] = std::max(treasure.level, 0);
  dispatch(GlobalEventType::playerInfo_fabaoInfo);
}

int FabaoInfo::getLevel(int id) const {
  auto found = levels_.find(id);
  return found == levels_.end() ? 0 : found->second;
}
