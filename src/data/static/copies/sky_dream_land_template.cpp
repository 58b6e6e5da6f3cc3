/*
 * Defines the table of realms, which are found by map id.
 */
#include "data/static/copies/sky_dream_land_template.h"

#include "data/static/table/define_table.h"

Table<SkyDreamLandTemplateList> allTemplates::skyDreamLandTemplateList{107, "skyDreamLand"};
