#pragma once
// Magic treasures: each is woken and raised with pieces of its own.
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct FabaoTemplateInfo {
  static constexpr int PIECES = 5;  // for a level
  static constexpr int MAX_LEVEL = 50000;
  static constexpr int64_t FIGHT_OF_A_LEVEL = 50;

  int id = 0;
  std::string name;
  int needItemId = 0;
  std::vector<PropertyInfo> propertys;  // for each level
  std::string showPath, infoStr;
  void fields(auto& io) {
    io.byte(id).text(name).int32(needItemId);
    column::properties(io, propertys);
    io.text(showPath).text(infoStr);
  }
};
class FabaoTemplateList : public TemplateList<FabaoTemplateInfo, &FabaoTemplateInfo::id> {};

// The levels that a red dot reminds of.
struct FabaoLevelTemplateInfo {
  int level = 0;
  int count = 0;  // pieces in all
  void fields(auto& io) { io.int16(level).int32(count); }
};
class FabaoLevelTemplateList : public TemplateList<FabaoLevelTemplateInfo, &FabaoLevelTemplateInfo::level> {};

namespace allTemplates {
extern Table<FabaoTemplateList> fabaoTemplateList;
extern Table<FabaoLevelTemplateList> fabaoLevelTemplateList;
}  // namespace allTemplates
