/*
 * Defines the table of wing rune rows declared in the header.
 */
#include "data/static/companions/wing_rune_template.h"

#include "data/static/table/define_table.h"

Table<WingRuneTemplateList> allTemplates::wingRuneTemplateList{134, "wingRune"};
