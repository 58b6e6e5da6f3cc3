#pragma once
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A realm of the sky dream land, the hunting grounds that heroes enter from the world map: for whom it is meant, and what drops there.
struct SkyDreamLandTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  static constexpr int MAX_DIFFICULTY = 5;

  int mapId = 0;
  int hard = 1;
  int minFight = 0, maxFight = 0;  // combat power for which the realm is meant
  std::vector<Reward> boxItemList, monsterItemList, bossItemList;

  void fields(auto& io) {
    io.int32(mapId).byte(hard).int32(minFight).int32(maxFight);
    column::rewards(io, boxItemList);
    column::rewards(io, monsterItemList);
    column::rewards(io, bossItemList);
  }
};
class SkyDreamLandTemplateList : public TemplateList<SkyDreamLandTemplateInfo, &SkyDreamLandTemplateInfo::mapId> {};

namespace allTemplates {
extern Table<SkyDreamLandTemplateList> skyDreamLandTemplateList;
}
