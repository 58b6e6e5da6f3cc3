#pragma once
#include <string>
#include <vector>

#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct NpcTemplateInfo {
  int templateId = 0;
  std::string name, funcName;
  std::string picPath;   // "0" = the NPC is not on the map and only speaks
  std::string dialogId;  // key of the greeting for descriptions(), or the greeting itself
  int mapId = 0;
  int sceneX = 0, sceneY = 0;         // where the NPC stands
  std::vector<TriggerInfo> triggers;  // what the NPC's dialog offers
  Point rndPoints;                    // where players arrive who teleport to the NPC
  int picWidth = 0, picHeight = 0;    // size of the touch area
  int offsetX = 0, offsetY = 0;
  float scale = 1;
  std::string imagePath;  // portrait in the dialog
  int face = 1;           // 2 = mirrored
  std::string shortName;
  std::string titleId;
  std::vector<std::string> chatList;
  std::string defaultFigure;

  void fields(auto& io) {
    io.int32(templateId).text(name).text(funcName).text(picPath).text(dialogId).int16(mapId).int16(sceneX).int16(sceneY);
    io.template list<int32_t>(triggers);
    column::point(io, rndPoints);
    io.int32(picWidth).int32(picHeight).int16(offsetX).int16(offsetY);
    column::scaled(io, scale, 100);
    io.text(imagePath).byte(face).text(shortName).text(titleId);
    column::pieces(io, chatList, '|');
    io.text(defaultFigure);
  }
  void derive() {
    if (!picWidth) picWidth = 80;
    if (!picHeight) picHeight = 100;
  }
  std::string getDialog() const;
  // Returns the row whose picture, touch area, offsets and scale are used: this one, or a substitute while picture packs are missing.
  const NpcTemplateInfo& figure() const;
};

class NpcTemplateList : public TemplateList<NpcTemplateInfo, &NpcTemplateInfo::templateId> {
 public:
  std::vector<const NpcTemplateInfo*> getNpcByScene(int mapId) const;  // NPCs that stand on the map
};

namespace allTemplates {
extern Table<NpcTemplateList> npcTemplateList;
}
