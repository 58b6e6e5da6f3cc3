/*
 * Defines the table of attributes that spirit stones add.
 */
#include "data/static/companions/lingshi_template.h"

#include "data/static/table/define_table.h"

Table<ChildLingshiUpdateTemplateList> allTemplates::childLingshiUpdateTemplateList{141, "childLingshiUpdate"};
