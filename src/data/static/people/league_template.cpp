#include "data/static/people/league_template.h"

#include "data/static/table/define_table.h"

Table<LeagueTemplateList> allTemplates::leagueTemplateList{52, "league"};
