/*
 * Defines the tables of costumes and of their stars, and selects the costumes of a career or the
 * stars of a costume.
 */
#include "data/static/hero/fashion_template.h"

#include "data/static/table/define_table.h"

Table<FashionTemplateList> allTemplates::fashionTemplateList{101, "fashion"};
Table<FashionStarTemplateList> allTemplates::fashionStarTemplateList{113, "fashionStar"};

std::map<int, const FashionTemplateInfo*> FashionTemplateList::getInfoByCarrer(BaseCareer career) const {
  // Points to the table's own rows, so the map must not be used after the table drops them.
  std::map<int, const FashionTemplateInfo*> costumes;
  for (auto& row : getTemplates())
    if (row.carrer == career) costumes[row.templateId] = &row;
  return costumes;
}

std::vector<const FashionStarTemplateInfo*> FashionStarTemplateList::getTemplateById(int id) const {
  return rowsWith(id, &FashionStarTemplateInfo::templateId);
}
