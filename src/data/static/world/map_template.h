#pragma once
#include <string>
#include <vector>

#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct MapTemplateInfo {
  int mapId = 0;
  int mapPath = 0;  // folder of its pictures and its walk grid; several maps may share one
  std::string name;
  std::string music;               // "0": one of the two common pieces
  int minLevel = 0, maxLevel = 0;  // of who may pass a gate into it
  bool isOpen = false;
  std::vector<Point> afkPath;  // the round that auto-fight makes
  std::vector<TriggerInfo> triggerInfos;
  std::vector<std::vector<int64_t>> safeArea;  // {1, left, top, width, height}

  void fields(auto& io) {
    io.int32(mapId).int32(mapPath).text(name);
    column::digits(io, music);
    io.int16(minLevel).int16(maxLevel).boolean(isOpen);
    column::points(io, afkPath);
    io.template list<int32_t>(triggerInfos);
    column::numberLists(io, safeArea);
  }
  bool isInSafeArea(Point point) const;  // the edge is outside
};

class MapTemplateList : public TemplateList<MapTemplateInfo, &MapTemplateInfo::mapId> {
 public:
  static constexpr int CITY_MAPID = 1001, CHAOS_MAPID = 1800, TAOYUAN_MAPID = 1900;

  const MapTemplateInfo* getMap(int mapId) const;  // an unknown map leaves a line in the log

  // Rules that hold for a map whatever the table says.
  static bool canAttack(int mapId) { return mapId != CITY_MAPID && mapId != 9101; }  // other players, as in the next
  static bool canPK(int mapId);
  static bool isWorldBossMap(int mapId) { return mapId >= 2100 && mapId <= 2199; }
  static bool isJingyinBossMap(int mapId) { return mapId >= 2200 && mapId <= 2299; }
  static bool isSkyDreamLand(int mapId) { return mapId >= 1711 && mapId <= 1715; }
  static int isTreasureMap(int mapId) { return mapId == 8101 ? 1 : 2; }  // the kind of its panel
  static bool canAFK(int mapId) { return mapId != 9300 && mapId != 1501; }
  static bool isAllBrost(int mapId) { return mapId == 9300; }  // the server reports all of it, not only what is near
};

namespace allTemplates {
extern Table<MapTemplateList> mapTemplateList;
}

bool inTown();  // the own player
