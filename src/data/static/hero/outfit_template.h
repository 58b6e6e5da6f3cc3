#pragma once
#include <string>
#include <vector>

#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "data/static/world/default_figure.h"

// Footprints: the cosmetic trail that a player leaves when walking.
struct FootPrintTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int templateId = 0;
  int fightValue = 0;  // of one that the player does not have yet
  std::string name;
  std::vector<PropertyInfo> attrList;  // before its first star
  std::string iconPath;                // an item whose picture stands for it
  std::vector<std::vector<int64_t>> needItemList;
  std::vector<TriggerInfo> deploy;  // leads to where one gets it
  int picPath = 0;                  // an effect
  std::string defaultFigure;

  void fields(auto& io) {
    io.int32(templateId).int32(fightValue).text(name);
    column::properties(io, attrList);
    io.text(iconPath);
    column::numberLists(io, needItemList);
    io.template list<int32_t>(deploy).int32(picPath);
    column::digits(io, defaultFigure);
  }
};

class FootPrintTemplateList : public TemplateList<FootPrintTemplateInfo, &FootPrintTemplateInfo::templateId> {
 public:
  const FootPrintTemplateInfo* getFigure(int id) const {  // the row whose effect is shown for this one now
    auto* row = getTemplate(id);
    return row ? &shownFigure(*row, *this) : nullptr;
  }
};

// What a child companion wears: a row for each level, and for boys and girls.
struct ChildOutLookTemplateInfo {
  enum Type : int { circle = 8, costume = 9 };

  int id = 0;
  int type = 0, level = 0;  // 0: just won
  std::vector<PropertyInfo> atrrList;
  std::vector<std::vector<int64_t>> suitList;  // {property, value}
  std::string name;
  std::vector<std::vector<int64_t>> itemList;  // {goods id, count}: the price of this level
  int fight = 0;
  int offX = 0, offY = 0;
  std::string picPath;              // of a costume: the figure
  int show = 0;                     // the effect that shows it in panels
  std::vector<TriggerInfo> deploy;  // leads to where one gets it
  int sex = 0;

  void fields(auto& io) {
    io.int32(id).int16(type).int16(level);
    column::properties(io, atrrList);
    column::numberLists(io, suitList);
    io.text(name);
    column::numberLists(io, itemList);
    io.int32(fight).int32(offX).int32(offY);
    column::digits(io, picPath);
    io.int32(show).template list<int32_t>(deploy).byte(sex);
  }
};

class ChildOutLookTemplateList : public TemplateGrid<ChildOutLookTemplateInfo, &ChildOutLookTemplateInfo::id,
                                                     &ChildOutLookTemplateInfo::sex, &ChildOutLookTemplateInfo::level> {
 public:
  const ChildOutLookTemplateInfo* getFigure(int id) const;  // the first of its rows: all levels look the same
};

namespace allTemplates {
extern Table<FootPrintTemplateList> footPrintTemplateList;
extern Table<ChildOutLookTemplateList> childOutLookTemplateList;
}  // namespace allTemplates
