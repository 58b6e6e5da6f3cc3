/*
 * Defines the table of combat power sources and finds a row by its position instead of its key.
 */
#include "data/static/hero/fight_up_template.h"

#include "data/static/table/define_table.h"

Table<FightUpTemplateList> allTemplates::fightUpTemplateList{75, "fightUp"};

const FightUpTemplateInfo* FightUpTemplateList::getInfos(int rowNumber) const { return findNth(getTemplates(), rowNumber); }
