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
  int minFight = 0, maxFight = 0;                          // combat power for which the realm is meant
  NumberLists boxItemList, monsterItemList, bossItemList;  // {template id, count}

  void fields(auto& io) {
    io.int32(mapId).byte(hard).int32(minFight).int32(maxFight);
    column::numberLists(io, boxItemList);
    column::numberLists(io, monsterItemList);
    column::numberLists(io, bossItemList);
  }
};
class SkyDreamLandTemplateList : public TemplateList<SkyDreamLandTemplateInfo, &SkyDreamLandTemplateInfo::mapId> {};

namespace allTemplates {
extern Table<SkyDreamLandTemplateList> skyDreamLandTemplateList;
}
