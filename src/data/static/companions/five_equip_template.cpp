#include "data/static/companions/five_equip_template.h"

#include "data/static/table/define_table.h"

Table<FiveEquipTemplateList> allTemplates::fiveEquipTemplateList{69, "fiveEquip"};
Table<FiveEquipStageTemplateList> allTemplates::fiveEquipStageTemplateList{72, "fiveEquipStage"};
Table<FiveEquipSuitTemplateList> allTemplates::fiveEquipSuitTemplateList{76, "fiveEquipSuit"};
