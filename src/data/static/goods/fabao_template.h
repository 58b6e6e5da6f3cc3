#pragma once
// Magic treasures. Each one is unlocked and upgraded with its own pieces.
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct FabaoTemplateInfo {
  static constexpr int PIECES_PER_LEVEL = 5;
  static constexpr int MAX_LEVEL = 50000;
  static constexpr int64_t FIGHT_PER_LEVEL = 50;

  int id = 0;
  std::string name;
  int needItemId = 0;
  std::vector<PropertyInfo> propertys;  // added by each level
  std::string showPath, infoStr;
  void fields(auto& io) {
    io.byte(id).text(name).int32(needItemId);
    column::properties(io, propertys);
    io.text(showPath).text(infoStr);
  }
};
class FabaoTemplateList : public TemplateList<FabaoTemplateInfo, &FabaoTemplateInfo::id> {};

// The red dot appears when the player has enough pieces to reach the next level of this table.
struct FabaoLevelTemplateInfo {
  int level = 0;
  int count = 0;  // pieces needed for this level and all before it
  void fields(auto& io) { io.int16(level).int32(count); }
};
class FabaoLevelTemplateList : public TemplateList<FabaoLevelTemplateInfo, &FabaoLevelTemplateInfo::level> {};

namespace allTemplates {
extern Table<FabaoTemplateList> fabaoTemplateList;
extern Table<FabaoLevelTemplateList> fabaoLevelTemplateList;
}  // namespace allTemplates
