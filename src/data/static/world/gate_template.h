#pragma once
#include <string>
#include <vector>

#include "data/static/table/template_list.h"
#include "engine/base/geometry.h"

// A portal from one map to another.
struct GateTemplateInfo {
  int templateId = 0;
  int mapId = 0, nextMapId = 0;
  int x = 0, y = 0;     // scene pixels
  bool isHide = false;  // works, but is not drawn

  void fields(auto& io) { io.int16(templateId).int16(mapId).int16(nextMapId).int16(x).int16(y).boolean(isHide); }
  Point pos() const { return {static_cast<float>(x), static_cast<float>(y)}; }
  std::string getNextMapName() const;
};

class GateTemplateList : public TemplateList<GateTemplateInfo, &GateTemplateInfo::templateId> {
 public:
  std::vector<const GateTemplateInfo*> getGateByScene(int mapId) const;
  // The ids of the gates on the shortest way from one map to another. Empty if there is no way, or if no gate leads out of `endMap`.
  std::vector<int> find(int startMap, int endMap) const;
};

namespace allTemplates {
extern Table<GateTemplateList> gateTemplateList;
}
