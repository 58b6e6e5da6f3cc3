#include "data/static/world/gate_template.h"

#include "data/static/table/define_table.h"
#include "data/static/world/map_template.h"

Table<GateTemplateList> allTemplates::gateTemplateList{2, "gate"};

std::string GateTemplateInfo::getNextMapName() const {
  const MapTemplateInfo* map = allTemplates::mapTemplateList->getTemplate(nextMapId);
  return map ? map->name : std::string();
}

std::vector<const GateTemplateInfo*> GateTemplateList::getGateByScene(int mapId) const {
  std::vector<const GateTemplateInfo*> gates;
  for (auto& gate : getTemplates())
    if (gate.mapId == mapId) gates.push_back(&gate);
  return gates;
}
