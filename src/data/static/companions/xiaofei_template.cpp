/*
 * Defines the table of attributes that companion states add.
 */
#include "data/static/companions/xiaofei_template.h"

#include "data/static/table/define_table.h"

Table<XiaofeiTemplateList> allTemplates::xiaofeiTemplateList{91, "xiaofei"};
