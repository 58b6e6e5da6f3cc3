/*
 * Defines the tables of rings, tokens, accessories and garden fruits, and finds out how many
 * fruits are ripe. ripeFruits() walks the positions through fruit(), whose nullptr ends the loop.
 */
#include "data/static/people/bond_templates.h"

#include "data/static/table/define_table.h"

Table<MarryTemplateList> allTemplates::marryTemplateList{98, "marry"};
Table<OathTemplateList> allTemplates::oathTemplateList{109, "oath"};
Table<TaoYuanTemplateList> allTemplates::taoYuanTemplateList{110, "taoYuan"};
Table<PeiShiTemplateList> allTemplates::peiShiTemplateList{127, "peiShi"};

const TaoYuanTemplateInfo* TaoYuanTemplateList::fruit(int level) const {
  return level <= FRUITS ? findNth(getTemplates(), level) : nullptr;
}

// Tests each fruit by itself, so conditions need not ascend.
int TaoYuanTemplateList::ripeFruits(int64_t growth) const {
  int ripe = 0;
  for (int level = 1; fruit(level); ++level)
    if (fruit(level)->condition <= growth) ++ripe;
  return ripe;
}
