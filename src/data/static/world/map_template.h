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
  std::string music;               // number of the music; "0" = one of the two common pieces
  int minLevel = 0, maxLevel = 0;  // player levels that can enter the map
  bool isOpen = false;
  std::vector<Point> afkPath;  // route that auto-fight follows
  std::vector<TriggerInfo> triggerInfos;
  std::vector<Rect> safeArea;  // in scene pixels

  void fields(auto& io) {
    io.int32(mapId).int32(mapPath).text(name);
    column::numberAsText(io, music);
    io.int16(minLevel).int16(maxLevel).boolean(isOpen);
    column::points(io, afkPath);
    io.template list<int32_t>(triggerInfos);
    column::text(io, safeArea, parseAreas, joinAreas);
  }
  static std::vector<Rect> parseAreas(std::string_view text);  // "1,left,top,width,height|..."; skips all other entries
  static std::string joinAreas(const std::vector<Rect>& areas);
  bool isInSafeArea(Point point) const;  // points on the edge are outside
};

class MapTemplateList : public TemplateList<MapTemplateInfo, &MapTemplateInfo::mapId> {
 public:
  static constexpr int CITY_MAPID = 1001, CHAOS_MAPID = 1800, TAOYUAN_MAPID = 1900;

  const MapTemplateInfo* getMap(int mapId) const;  // logs an unknown map and returns nullptr

  // Rules for certain maps. They are not in the table.
  // Players can attack each other only on maps that both canAttack() and canPK() allow.
  static bool canAttack(int mapId) { return mapId != CITY_MAPID && mapId != 9101; }
  static bool canPK(int mapId);
  static bool isWorldBossMap(int mapId) { return mapId >= 2100 && mapId <= 2199; }
  static bool isJingyinBossMap(int mapId) { return mapId >= 2200 && mapId <= 2299; }
  static bool isBossMap(int mapId) { return isWorldBossMap(mapId) || isJingyinBossMap(mapId); }
  static bool isSkyDreamLand(int mapId) { return mapId >= 1711 && mapId <= 1715; }
  enum class TreasureMap { withChests, withGuards };
  static TreasureMap isTreasureMap(int mapId) { return mapId == 8101 ? TreasureMap::withChests : TreasureMap::withGuards; }
  static bool canAFK(int mapId) { return mapId != 9300 && mapId != 1501; }
  static bool isAllBrost(int mapId) { return mapId == 9300; }  // on other maps, the server reports only what is near the player
};

namespace allTemplates {
extern Table<MapTemplateList> mapTemplateList;
}

bool inTown();    // whether the player is in the city
bool isInCopy();  // whether the player is in a dungeon
