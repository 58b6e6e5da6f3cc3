#include "data/static/world/map_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/table/define_table.h"
#include "engine/base/log.h"

Table<MapTemplateList> allTemplates::mapTemplateList{3, "map"};

bool MapTemplateInfo::isInSafeArea(Point point) const {
  return std::ranges::any_of(safeArea, [point](const std::vector<int64_t>& area) {
    if (area.size() != 5 || area[0] != 1) return false;
    float x = point.x - static_cast<float>(area[1]), y = point.y - static_cast<float>(area[2]);
    return x > 0 && x < static_cast<float>(area[3]) && y > 0 && y < static_cast<float>(area[4]);
  });
}

const MapTemplateInfo* MapTemplateList::getMap(int mapId) const {
  const MapTemplateInfo* map = getTemplate(mapId);
  if (!map) logLine("地图数据不存在:" + std::to_string(mapId));
  return map;
}

bool MapTemplateList::canPK(int mapId) {
  if (isSkyDreamLand(mapId) || (mapId >= 2006 && mapId <= 2008) || (mapId >= 2200 && mapId <= 2214)) return true;
  static constexpr int OTHERS[] = {CHAOS_MAPID, 1501, 2001, 3061, 3071, 9102, 9103};
  return contains(OTHERS, mapId);
}

bool inTown() { return globalData.currentMapId == MapTemplateList::CITY_MAPID; }
bool isInCopy() { return globalData.currentCopyId > 0; }
