/*
 * Defines the two tables in which treasures and their levels are looked up.
 */
#include "data/static/goods/fabao_template.h"

#include "data/static/table/define_table.h"

Table<FabaoTemplateList> allTemplates::fabaoTemplateList{79, "fabao"};
Table<FabaoLevelTemplateList> allTemplates::fabaoLevelTemplateList{80, "fabaoLevel"};
