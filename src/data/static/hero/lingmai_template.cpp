#include "data/static/hero/lingmai_template.h"

#include "data/static/table/define_table.h"

Table<LingMaiTemplateList> allTemplates::lingmaiTemplateList{63, "lingmai"};
