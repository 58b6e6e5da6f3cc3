#pragma once

#include <algorithm>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A level of a guild.
struct LeagueTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::replaces;
  static constexpr int UPKEEP_A_LEVEL = 1000;  // of the guild's wealth, each day

  int level = 0;
  int money = 0;   // of the guild's wealth, to rise from here
  int member = 0;  // how many it holds
  int cost = 0;

  void fields(auto& io) { io.int16(level).int32(money).int16(member).int32(cost); }
};
class LeagueTemplateList : public TemplateList<LeagueTemplateInfo, &LeagueTemplateInfo::level> {
 public:
  int maxLevel() const { return getTemplates().empty() ? 0 : std::ranges::max(getTemplates(), {}, &LeagueTemplateInfo::level).level; }
  const LeagueTemplateInfo* rowFor(int level) const { return getTemplate(std::min(level, maxLevel())); }  // the highest serves all above it
  int capacity(int level) const;                                                                          // 0 without a row
};

// An item that a guild's warehouse can hold.
struct LeagueWareHouseTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;

  int templateId = 0;
  int club_wealth = 0;  // the contribution that one must have earned to ask for it, until an officer says otherwise

  void fields(auto& io) { io.int32(templateId).int32(club_wealth); }
};
class LeagueWareHouseTemplateList : public TemplateList<LeagueWareHouseTemplateInfo, &LeagueWareHouseTemplateInfo::templateId> {};

// The guild skill: each step raises the next of eight attributes. The row of level 1 serves every step.
struct XinfaTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::replaces;
  static constexpr int ATTRIBUTES = 8, TOP_LEVEL = 1600;

  int level = 0;
  int cost = 0;  // contribution
  std::vector<PropertyInfo> baseAttrs;

  void fields(auto& io) {
    io.int16(level).int16(cost);
    column::properties(io, baseAttrs);
  }
  static int levelOf(int attribute, int steps) { return steps / ATTRIBUTES + (steps % ATTRIBUTES > attribute ? 1 : 0); }  // from 0
  std::vector<PropertyInfo> gainsAfter(int steps) const;
};
class XinfaTemplateList : public TemplateList<XinfaTemplateInfo, &XinfaTemplateInfo::level> {
 public:
  const XinfaTemplateInfo* step() const { return getTemplate(1); }
};

// The copies of a guild, whose rows are in the tables of all copies.
namespace LeagueBoss {
constexpr int COUNT = 9;     // missions in each; the `fight` of the last is the life of all nine bosses
int resetPrice(int copyId);  // of the guild's wealth; 0: it cannot be begun anew
}  // namespace LeagueBoss

namespace allTemplates {
extern Table<LeagueTemplateList> leagueTemplateList;
extern Table<LeagueWareHouseTemplateList> leagueWareHouseTemplateList;
extern Table<XinfaTemplateList> xinfaTemplateList;
}  // namespace allTemplates
