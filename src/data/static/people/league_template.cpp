/*
 * Defines the guild tables and works out what a guild's level or skill steps bring and what
 * restarting a boss dungeon costs.
 */
#include "data/static/people/league_template.h"

#include "data/static/copies/copy_id.h"
#include "data/static/table/define_table.h"

Table<LeagueTemplateList> allTemplates::leagueTemplateList{52, "league"};
Table<LeagueWareHouseTemplateList> allTemplates::leagueWareHouseTemplateList{87, "leagueWareHouse"};
Table<XinfaTemplateList> allTemplates::xinfaTemplateList{55, "xinfa"};

int LeagueTemplateList::capacity(int level) const {
  auto* row = rowFor(level);
  return row ? row->member : 0;
}

std::vector<PropertyInfo> XinfaTemplateInfo::gainsAfter(int steps) const {
  auto gains = baseAttrs;
  // levelOf shares the steps among eight attributes, so further ones are dropped.
  gains.resize(std::min<size_t>(gains.size(), ATTRIBUTES));
  // After 10 steps, the first two attributes have level 2 and the other six level 1.
  for (auto [number, gain] : numbered(gains)) gain.propertyValue *= levelOf(number - 1, steps);
  return gains;
}

int GuildBoss::resetPrice(int copyId) {
  switch (copyId) {
    case CopyId::LEAGUEBOSS1: return 4000;
    case CopyId::LEAGUEBOSS2: return 6000;
    case CopyId::LEAGUEBOSS3: return 8000;
  }
  return 0;
}
