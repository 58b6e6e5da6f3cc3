#pragma once
#include <string>
#include <vector>

#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "data/static/world/default_figure.h"

// Footprints: the cosmetic trail that a player leaves when walking.
struct FootPrintTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int templateId = 0;
  int fightValue = 0;  // combat power that is shown until the player has these footprints
  std::string name;
  std::vector<PropertyInfo> attrList;  // properties before the first star
  std::string iconPath;                // template id of the item whose icon is shown for the footprints
  std::string needItemList;            // unused
  std::vector<TriggerInfo> deploy;     // leads the player to where the footprints are available
  int picPath = 0;                     // effect that shows the trail
  std::string defaultFigure;

  void fields(auto& io) {
    io.int32(templateId).int32(fightValue).text(name);
    column::properties(io, attrList);
    io.text(iconPath);
    column::numberText(io, needItemList, "|,");
    io.template list<int32_t>(deploy).int32(picPath);
    column::numberAsText(io, defaultFigure);
  }
};

class FootPrintTemplateList : public TemplateList<FootPrintTemplateInfo, &FootPrintTemplateInfo::templateId> {
 public:
  const FootPrintTemplateInfo* getFigure(int id) const {  // row whose effect is shown: a substitute row while picture packs are missing
    auto* row = getTemplate(id);
    return row ? &shownFigure(*row, *this) : nullptr;
  }
};

// A magic circle or a costume of a child companion. It has a row for each level, and separate rows for boys and girls.
struct ChildOutLookTemplateInfo {
  enum Type : int { circle = 8, costume = 9 };

  int id = 0;
  Type type{};
  int level = 0;  // 0 = just obtained
  std::vector<PropertyInfo> atrrList;
  std::vector<PropertyInfo> suitList;  // bonus if the player has the matching magic circle or costume
  std::string name;
  std::vector<GoodsEntry> itemList;  // the price of this level
  int fight = 0;
  int offX = 0, offY = 0;
  std::string picPath;              // only for costumes: the figure
  int show = 0;                     // effect that shows the item in panels
  std::vector<TriggerInfo> deploy;  // leads the player to where the circle or costume is available
  int sex = 0;

  void fields(auto& io) {
    io.int32(id).int16(type).int16(level);
    column::properties(io, atrrList);
    column::entries(io, suitList, &PropertyInfo::propertyId, &PropertyInfo::propertyValue);
    io.text(name);
    column::goodsCounts(io, itemList);
    io.int32(fight).int32(offX).int32(offY);
    column::numberAsText(io, picPath);
    io.int32(show).template list<int32_t>(deploy).byte(sex);
  }
};

class ChildOutLookTemplateList : public TemplateGrid<ChildOutLookTemplateInfo, &ChildOutLookTemplateInfo::id,
                                                     &ChildOutLookTemplateInfo::sex, &ChildOutLookTemplateInfo::level> {
 public:
  const ChildOutLookTemplateInfo* getFigure(int id) const;  // first row with this id, because all levels look the same
};

namespace allTemplates {
extern Table<FootPrintTemplateList> footPrintTemplateList;
extern Table<ChildOutLookTemplateList> childOutLookTemplateList;
}  // namespace allTemplates
