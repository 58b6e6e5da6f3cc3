/*
 * Defines the table of gifts for gold bought or spent.
 */
#include "data/static/welfare/consumen_gift_template.h"

#include "data/static/table/define_table.h"

Table<ConsumenGiftTemplateList> allTemplates::consumenGiftTemplateList{100, "consumenGift"};
