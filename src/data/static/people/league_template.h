#pragma once

#include <algorithm>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A level of a guild.
struct LeagueTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::overwrite;
  static constexpr int DAILY_UPKEEP_PER_LEVEL = 1000;  // guild wealth

  int level = 0;
  int money = 0;   // guild wealth that the upgrade to the next level costs
  int member = 0;  // maximum number of members
  int cost = 0;

  void fields(auto& io) { io.int16(level).int32(money).int16(member).int32(cost); }
};
class LeagueTemplateList : public TemplateList<LeagueTemplateInfo, &LeagueTemplateInfo::level> {
 public:
  int maxLevel() const { return highestKey(); }
  // Levels above the highest row use that row.
  const LeagueTemplateInfo* rowFor(int level) const { return getTemplate(std::min(level, maxLevel())); }
  int capacity(int level) const;  // maximum number of members; 0 if the table lacks the level
};

// An item that a guild's warehouse can hold.
struct LeagueWareHouseTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;

  int templateId = 0;
  int club_wealth = 0;  // contribution that a member must have earned to request the item; officers can change it

  void fields(auto& io) { io.int32(templateId).int32(club_wealth); }
};
class LeagueWareHouseTemplateList : public TemplateList<LeagueWareHouseTemplateInfo, &LeagueWareHouseTemplateInfo::templateId> {};

// The guild skill. Each step raises the next of eight attributes in turn. All steps use the row of level 1.
struct XinfaTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::overwrite;
  static constexpr int ATTRIBUTES = 8, MAX_LEVEL = 1600;

  int level = 0;
  int cost = 0;  // price of a step in contribution
  std::vector<PropertyInfo> baseAttrs;

  void fields(auto& io) {
    io.int16(level).int16(cost);
    column::properties(io, baseAttrs);
  }
  // The level that an attribute has after so many steps.
  static int levelOf(int attributeIndex, int steps) { return steps / ATTRIBUTES + (steps % ATTRIBUTES > attributeIndex ? 1 : 0); }
  std::vector<PropertyInfo> gainsAfter(int steps) const;
};
class XinfaTemplateList : public TemplateList<XinfaTemplateInfo, &XinfaTemplateInfo::level> {
 public:
  const XinfaTemplateInfo* stepRow() const { return getTemplate(1); }
};

// The boss dungeons of a guild. Their other data is in the tables that contain all dungeons.
namespace GuildBoss {
constexpr int MISSIONS_PER_COPY = 9;  // the `fight` of the last mission is the total health of all nine bosses
int resetPrice(int copyId);           // guild wealth for restarting the dungeon; 0 = it cannot be restarted
}  // namespace GuildBoss

namespace allTemplates {
extern Table<LeagueTemplateList> leagueTemplateList;
extern Table<LeagueWareHouseTemplateList> leagueWareHouseTemplateList;
extern Table<XinfaTemplateList> xinfaTemplateList;
}  // namespace allTemplates
