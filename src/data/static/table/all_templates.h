#pragma once
// The door to the data tables: allTemplates.goodsTemplateList->getTemplate(100116).
//
// Tables are only named here. Whoever reads one includes its header.
#include <memory>

class BaseTemplateList;
#define TABLE(id, List, name) class List;
#include "data/static/tables.def"
#undef TABLE

struct AllTemplates {
  static constexpr int EFFECTS = 19;

  AllTemplates();
  ~AllTemplates();
  BaseTemplateList* find(int id) const;                     // by the number in the file; none for an unknown one

#define TABLE(id, List, name) std::unique_ptr<List> name;
#include "data/static/tables.def"
#undef TABLE
};
extern AllTemplates allTemplates;
