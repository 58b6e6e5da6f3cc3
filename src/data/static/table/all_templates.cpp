/*
 * Expands tables.def once to create a list for each table and once to find a list by its number.
 */
#include "data/static/table/all_templates.h"

#include "data/static/all_tables.h"

AllTemplates allTemplates;

AllTemplates::AllTemplates() {
#define TABLE(id, List, name) name = std::make_unique<List>();
#include "data/static/tables.def"
#undef TABLE
}

// Defined here because unique_ptr needs the complete list types to delete them.
AllTemplates::~AllTemplates() = default;

BaseTemplateList* AllTemplates::find(int number) const {
  switch (number) {
#define TABLE(id, List, name) case id: return name.get();
#include "data/static/tables.def"
#undef TABLE
  }
  return nullptr;
}
