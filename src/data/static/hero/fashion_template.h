#pragma once
// Costumes, and what their star levels add.
#include <map>
#include <string>
#include <vector>

#include "core/career.h"
#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct FashionTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int templateId = 0;
  int fightValue = 0;  // combat power before the first star
  std::string name;
  std::vector<PropertyInfo> attrStr;
  std::string iconPath;             // template id of the item whose icon is shown for the costume
  BaseCareer carrer{};              // that can wear it
  std::vector<TriggerInfo> deploy;  // opens the screen where the player can get the costume

  void fields(auto& io) {
    io.int32(templateId).int32(fightValue).text(name);
    column::properties(io, attrStr);
    io.text(iconPath).byte(carrer).template list<int32_t>(deploy);
  }
};

class FashionTemplateList : public TemplateList<FashionTemplateInfo, &FashionTemplateInfo::templateId> {
 public:
  std::map<int, const FashionTemplateInfo*> getInfoByCarrer(BaseCareer career) const;  // by id
};

struct FashionStarTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int templateId = 0;  // costume id
  int level = 0;       // number of stars
  int fightValue = 0;
  std::vector<PropertyInfo> attrStr;
  std::vector<GoodsEntry> amountList;  // price of this star; the costume itself costs as much as its first star

  void fields(auto& io) {
    io.int32(templateId).int16(level).int32(fightValue);
    column::properties(io, attrStr);
    column::goodsCounts(io, amountList);
  }
};

class FashionStarTemplateList
    : public TemplateGrid<FashionStarTemplateInfo, &FashionStarTemplateInfo::templateId, &FashionStarTemplateInfo::level> {
 public:
  std::vector<const FashionStarTemplateInfo*> getTemplateById(int id) const;  // all stars of the costume, in the order of the file
};

namespace allTemplates {
extern Table<FashionTemplateList> fashionTemplateList;
extern Table<FashionStarTemplateList> fashionStarTemplateList;
}  // namespace allTemplates
