/*
 * Converts a map's safe areas between column text and rectangles, tests points against them, and
 * holds the list of PK maps. MapTemplateInfo::fields() hands parseAreas() and joinAreas() to the
 * same column, so a change to the text format must be made in both.
 */
#include "data/static/world/map_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/table/define_table.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Table<MapTemplateList> allTemplates::mapTemplateList{3, "map"};

std::vector<Rect> MapTemplateInfo::parseAreas(std::string_view text) {
  std::vector<Rect> areas;
  for (auto& numbers : changeStrToIntList(text)) {
    // "1,10,20,30,40" gives left 10, top 20, width 30 and height 40. A skipped entry is also
    // missing from what joinAreas() writes later.
    if (numbers.size() != 5 || numbers[0] != 1) continue;
    auto at = [&](size_t index) { return static_cast<float>(numbers[index]); };
    areas.push_back({at(1), at(2), at(3), at(4)});
  }
  return areas;
}

std::string MapTemplateInfo::joinAreas(const std::vector<Rect>& areas) {
  std::vector<std::string> texts;
  for (auto& area : areas) texts.push_back(formatText("1,%s,%s,%s,%s", area.x, area.y, area.w, area.h));
  return column::join(texts, '|');
}

bool MapTemplateInfo::isInSafeArea(Point point) const {
  return std::ranges::any_of(safeArea, [point](const Rect& area) {
    float x = point.x - area.x, y = point.y - area.y;
    return x > 0 && x < area.w && y > 0 && y < area.h;
  });
}

const MapTemplateInfo* MapTemplateList::getMap(int mapId) const {
  const MapTemplateInfo* map = getTemplate(mapId);
  if (!map) logLine("地图数据不存在:" + std::to_string(mapId));
  return map;
}

bool MapTemplateList::canPK(int mapId) {
  // The last range covers only part of isJingyinBossMap(): 2214 passes, 2215 does not.
  if (isSkyDreamLand(mapId) || (mapId >= 2006 && mapId <= 2008) || (mapId >= 2200 && mapId <= 2214)) return true;
  static constexpr int OTHERS[] = {CHAOS_MAPID, 1501, 2001, 3061, 3071, 9102, 9103};
  return contains(OTHERS, mapId);
}

bool inTown() { return globalData.currentMapId == MapTemplateList::CITY_MAPID; }
bool isInCopy() { return globalData.currentCopyId > 0; }
