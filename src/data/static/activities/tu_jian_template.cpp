#include "data/static/activities/tu_jian_template.h"

#include "data/static/table/define_table.h"

Table<TuJianTemplateList> allTemplates::tuJianTemplateList{117, "tuJian"};
