/*
 * Defines the tables of buffs and buff states, and leads from a buff to its state through stateId.
 */
#include "data/static/world/buff_template.h"

#include "data/static/table/define_table.h"

Table<BuffTemplateList> allTemplates::buffTemplateList{8, "buff"};
Table<BuffStateTemplateList> allTemplates::buffStateTemplateList{9, "buffState"};

const BuffStateTemplateInfo* BuffTemplateInfo::getBuffStateTemplate() const {
  return allTemplates::buffStateTemplateList->getTemplate(stateId);
}
