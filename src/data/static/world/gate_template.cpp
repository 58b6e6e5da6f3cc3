/*
 * Names the map behind a gate and finds ways between maps. The search is breadth-first, so the way
 * found passes the fewest gates.
 */
#include "data/static/world/gate_template.h"

#include <deque>
#include <set>

#include "data/static/table/define_table.h"
#include "data/static/world/map_template.h"

Table<GateTemplateList> allTemplates::gateTemplateList{2, "gate"};

std::string GateTemplateInfo::getNextMapName() const {
  const MapTemplateInfo* map = allTemplates::mapTemplateList->getTemplate(nextMapId);
  return map ? map->name : std::string();
}

std::vector<const GateTemplateInfo*> GateTemplateList::getGateByScene(int mapId) const { return rowsWith(mapId, &GateTemplateInfo::mapId); }

std::vector<int> GateTemplateList::find(int startMap, int endMap) const {
  struct Way {
    int mapId;
    std::vector<int> gates;
  };
  if (getGateByScene(endMap).empty()) return {};
  std::set<int> reached;
  for (std::deque<Way> ways{{startMap, {}}}; !ways.empty(); ways.pop_front())
    for (auto* gate : getGateByScene(ways.front().mapId)) {
      // Each map is entered by one way only, which ends the search even if gates lead in circles.
      if (!reached.insert(gate->nextMapId).second) continue;
      Way longer{gate->nextMapId, ways.front().gates};
      longer.gates.push_back(gate->templateId);
      // If gate 10 leads from map 1 to 2 and gate 20 from 2 to 3, find(1, 3) returns {10, 20}.
      if (longer.mapId == endMap) return longer.gates;
      ways.push_back(std::move(longer));
    }
  return {};
}
