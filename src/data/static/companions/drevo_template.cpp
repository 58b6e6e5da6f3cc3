/*
 * Defines the table of posts that the header declares.
 */
#include "data/static/companions/drevo_template.h"

#include "data/static/table/define_table.h"

Table<DrevoTemplateList> allTemplates::drevoTemplate{78, "drevo"};
