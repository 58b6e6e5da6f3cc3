#pragma once
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// Something on the map that players can gather.
struct CollectTemplateInfo {
  int templateId = 0;
  std::string name;
  int width = 0, height = 0;  // size of the touch area in points
  int offsetX = 0, offsetY = 0;
  float scale = 1;
  int type = 0;
  int collectTime = 0;  // time that gathering takes, in milliseconds
  int resetTime = 0;    // above 0: a player who has gathered it cannot do so again until the server allows it
  std::string picPath;  // "" = invisible
  int mapId = 0;
  Point pos;
  bool canAFK = false;  // auto-fight may gather it
  int quality = 0;
  int minLevel = 0, maxLevel = 0;
  std::vector<Point> places;  // places to which players are led; each client chooses one
  std::string barDescript;    // shown while gathering
  Point randomPoint;          // the one of `places` that this client has chosen

  void fields(auto& io) {
    io.int32(templateId).text(name).int32(width).int32(height).int16(offsetX).int16(offsetY);
    column::scaled(io, scale, 100);
    io.int32(type).int32(collectTime).int32(resetTime).text(picPath).int32(mapId);
    column::point(io, pos);
    io.boolean(canAFK).int32(quality).int16(minLevel).int16(maxLevel);
    column::points(io, places);
    io.text(barDescript);
  }
  void derive();
};

class CollectTemplateList : public TemplateList<CollectTemplateInfo, &CollectTemplateInfo::templateId> {};

namespace allTemplates {
extern Table<CollectTemplateList> collectTemplateList;
}
