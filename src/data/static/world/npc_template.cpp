/*
 * Resolves an NPC's greeting and substitute figure, and finds the NPCs of a map.
 */
#include "data/static/world/npc_template.h"

#include "core/texts.h"
#include "data/static/table/define_table.h"
#include "data/static/world/default_figure.h"

Table<NpcTemplateList> allTemplates::npcTemplateList{4, "npc"};

std::string NpcTemplateInfo::getDialog() const {
  std::string greeting = descriptions(dialogId);
  return greeting.empty() ? dialogId : greeting;
}

const NpcTemplateInfo& NpcTemplateInfo::figure() const { return shownFigure(*this, *allTemplates::npcTemplateList); }

// Scans the whole table on each call, as there is no index by map. The pointers refer to the rows
// of getTemplates().
std::vector<const NpcTemplateInfo*> NpcTemplateList::getNpcByScene(int mapId) const {
  std::vector<const NpcTemplateInfo*> npcs;
  for (auto& npc : getTemplates())
    if (npc.mapId == mapId && npc.picPath != "0") npcs.push_back(&npc);
  return npcs;
}
