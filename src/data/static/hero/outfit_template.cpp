/*
 * Defines the tables of footprints and of children's outfits, and finds an outfit by id alone,
 * without its sex and level.
 */
#include "data/static/hero/outfit_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"

Table<FootPrintTemplateList> allTemplates::footPrintTemplateList{128, "footPrint"};
Table<ChildOutLookTemplateList> allTemplates::childOutLookTemplateList{142, "childOutLook"};

const ChildOutLookTemplateInfo* ChildOutLookTemplateList::getFigure(int id) const {
  return findBy(getTemplates(), id, &ChildOutLookTemplateInfo::id);
}
