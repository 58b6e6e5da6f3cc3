#pragma once

#include <algorithm>

#include "data/static/table/template_list.h"

// A level of a guild.
struct LeagueTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::replaces;

  int level = 0;
  int money = 0;   // of the guild's wealth, to rise from here
  int member = 0;  // how many it holds
  int cost = 0;

  void fields(auto& io) { io.int16(level).int32(money).int16(member).int32(cost); }
};
class LeagueTemplateList : public TemplateList<LeagueTemplateInfo, &LeagueTemplateInfo::level> {
 public:
  int maxLevel() const { return getTemplates().empty() ? 0 : std::ranges::max(getTemplates(), {}, &LeagueTemplateInfo::level).level; }
};

namespace allTemplates {
extern Table<LeagueTemplateList> leagueTemplateList;
}
