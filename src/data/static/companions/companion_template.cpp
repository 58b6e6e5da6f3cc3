/*
 * Defines the table objects that the header declares, pairing each list type with a number and a
 * name; the lists and row layouts themselves come from the header, and other code reaches the
 * tables through allTemplates.
 */
#include "data/static/companions/companion_template.h"

#include "data/static/table/define_table.h"

Table<PetTemplateList> allTemplates::petTemplateList{10, "pet"};
Table<PetExpTemplateList> allTemplates::petExpTemplateList{11, "petExp"};
Table<GodTalentTemplateList> allTemplates::godTalentTemplateList{143, "godTalent"};
Table<RiderTemplateList> allTemplates::riderTemplateList{45, "rider"};
Table<GodTemplateList> allTemplates::godTemplateList{47, "god"};
Table<WingTemplateList> allTemplates::wingTemplateList{48, "wing"};
Table<SpriteTemplateList> allTemplates::spriteTemplateList{49, "sprite"};
Table<LonghunTemplateList> allTemplates::longhunTemplateList{84, "longhun"};
Table<FazhenTemplateList> allTemplates::fazhenTemplateList{85, "fazhen"};
