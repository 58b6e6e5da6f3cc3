#include "data/static/hero/fight_up_template.h"

#include "data/static/table/define_table.h"

Table<FightUpTemplateList> allTemplates::fightUpTemplateList{75, "fightUp"};

const FightUpTemplateInfo* FightUpTemplateList::getInfos(int place) const {
  return place >= 1 && place <= std::ssize(getTemplates()) ? &getTemplates()[static_cast<size_t>(place - 1)] : nullptr;
}
