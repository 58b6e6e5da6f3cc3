/*
 * Defines the five tables about companion equipment, for pieces, stages, strengthening levels,
 * smithy levels and set bonuses, each with its own number and name.
 */
#include "data/static/companions/five_equip_template.h"

#include "data/static/table/define_table.h"

Table<FiveEquipTemplateList> allTemplates::fiveEquipTemplateList{69, "fiveEquip"};
Table<FiveEquipStageTemplateList> allTemplates::fiveEquipStageTemplateList{72, "fiveEquipStage"};
Table<FiveEquipStrengthTemplateList> allTemplates::fiveEquipStrengthTemplateList{73, "fiveEquipStrength"};
Table<TieJiangTemplateList> allTemplates::tieJiangTemplateList{129, "tieJiang"};
Table<FiveEquipSuitTemplateList> allTemplates::fiveEquipSuitTemplateList{76, "fiveEquipSuit"};
