/*
 * Defines the table of duel grades, found by grade id.
 */
#include "data/static/copies/zhan_xian_template.h"

#include "data/static/table/define_table.h"

Table<ZhanXianTemplateList> allTemplates::zhanXianTemplate{82, "zhanXian"};
