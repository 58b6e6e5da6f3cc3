/*
 * Defines the table behind the four tracks of purchase rewards.
 */
#include "data/static/welfare/first_template.h"

#include "data/static/table/define_table.h"

Table<FirstTemplateList> allTemplates::firstTemplateList{74, "first"};
