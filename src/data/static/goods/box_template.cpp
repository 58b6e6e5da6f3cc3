/*
 * Defines the table of boxes, found by item id.
 */
#include "data/static/goods/box_template.h"

#include "data/static/table/define_table.h"

Table<BoxTemplateList> allTemplates::boxTemplateList{81, "box"};
